#include "game/check_notify_helper.h"

#include "data/user_data.h"
#include "game/view.h"
#include "services/outside.h"

Sequence CheckNotifyHelper::RequestAppNotifyAuthority() {
  Log("[AppNotifyAuthority] RequestApp");
  bool isGranted = co_await The<Permissions>().CheckNotices();
  if (ViewController::FindView("PetNotificationView")) co_return;  // it asks by itself
  if (isGranted) UserData::HasNotificationAuthority = true;
}
