// Asks for the permission to send notifications about pets, and rewards the player for it.
#include "data/user_data.h"
#include "game/check_notify_helper.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "services/notifications.h"

namespace {

constexpr int reward = 50;  // coins

struct PetNotificationView : PopUpView {
  Ref<Button> enable_ = Child("Enable"), noThanks_ = Child("NoThanks"), close_ = Child("Close");
  Lasting answers_ =
      Listen<std::string>("AppNotifyRequestCallback", {this, &PetNotificationView::AppNotifyRequestCallback});
  Lasting pauses_ = Listen<bool>("ApplicationPause", {this, &PetNotificationView::OnApplicationPause});

  void Show() override {
    PopUpView::Show();
    enable_->OnClick({this, &PetNotificationView::OnBtnEnable});
    for (Ref<Button> no : {noThanks_, close_}) no->OnClick({this, &PetNotificationView::Decline});
  }

  void OnBtnEnable() {
    EventLogger::LogToAll("NotificationPermission", {{"result", true}});
    AndroidHelper::RequestNotificationAuthorization();
  }

  void Decline() {
    EventLogger::LogToAll("NotificationPermission", {{"result", false}});
    Run(Dismiss());
  }

  // Checks the permission again when the player returns to the game, perhaps from the device's settings.
  void OnApplicationPause(bool isPaused) {
    if (!isPaused) CheckNotifyHelper::Instance()->RequestAppNotifyAuthority();
  }

  void AppNotifyRequestCallback(std::string result) {
    Log("App Notification Request Returened: " + result);
    if (result != "1" || UserData::HasNotificationAuthority) return;
    UserData::HasNotificationAuthority = true;
    UserData::IsOpenPetNotification = true;
    UserData::AddMoney(reward);
    Send("Event_UpdateCoin");
    Run(Dismiss());
  }
};
COMPONENT(PetNotificationView);

}  // namespace
