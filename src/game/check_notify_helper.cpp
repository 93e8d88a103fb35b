#include "game/check_notify_helper.h"

#include "data/user_data.h"
#include "game/view.h"
#include "services/notifications.h"

void CheckNotifyHelper::RequestAppNotifyAuthority() {
  Log("[AppNotifyAuthority] RequestApp");
  AndroidHelper::CheckNotificationPermission();
}

void CheckNotifyHelper::AppNotifyRequestCallback(std::string answer) {
  if (ViewController::FindView("PetNotificationView")) return;  // PetNotificationView handles the answer itself
  Log("App Notification Request Returened: " + answer);
  if (answer != "1") return;
  Log("安卓 有通知权限 (notices are allowed on Android)");
  UserData::HasNotificationAuthority = true;
}
