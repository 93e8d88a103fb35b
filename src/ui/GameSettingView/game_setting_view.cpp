// The settings over a running level, with buttons to leave it.
#include "data/pet_data.h"
#include "engine/time.h"
#include "game/services.h"
#include "game/ui_extension.h"
#include "services/event_logger.h"
#include "ui/setting_view.h"
#include "ui/widgets/buttons.h"

namespace {

// Arguments: whether the new home screen is enabled; a callback for when the player returns to the level
struct GameSettingView : SettingView {
  Ref<Button> close_ = Child("Close"), levelList_ = Child("LevelList"), home_ = Child("Home"),
              newHome_ = Child("NewHome");
  Callback<> goOn_;
  bool isGoingOn_ = false;
  Lasting standstill_ = PauseGame();

  void Init(const ViewArguments& data) override {
    goOn_ = data.Get<Callback<>>(1);
    if (data.Get<bool>(0)) return;
    newHome_.Hide();
    levelList_.Show();
    home_.Show();
  }

  void Show() override {
    SettingView::Show();
    close_->OnClick({this, &GameSettingView::OnBtnClose});
    Child("Veil").Get<BesideCard>()->OnClick({this, &GameSettingView::OnBtnClose});
    levelList_->OnClick({this, &GameSettingView::OnBackLevelList});
    for (Ref<Button> home : {home_, newHome_}) home->OnClick({this, &GameSettingView::OnBackHome});
  }

  void OnBtnClose() {
    ReportChoice("close");
    isGoingOn_ = true;
    Run(Dismiss());
    goOn_();
  }

  // Calls `goOn_` a second time, when the game is no longer paused.
  void Close() override {
    SettingView::Close();
    standstill_.Stop();
    if (isGoingOn_) goOn_();
  }

  void OnBackLevelList() {
    constexpr auto leave = [] {
      GameController::ResetGameState();
      GameData::PageIndex = (GameController::CurrentLevelIndex() - 1) / GameConfig::Data::PAGE_ITEM_LIMIT;
      GameController::BackLevelSelectView();
      TryOpenNotificationView();
    };
    ReportChoice("levelList");
    if (BeginLeaving()) QZCommon::UIExtension::TransitionsBlack(leave);
  }

  void OnBackHome() {
    constexpr auto leave = [] {
      GameController::GoHome();
      TryOpenNotificationView();
    };
    ReportChoice("home");
    if (BeginLeaving()) QZCommon::UIExtension::TransitionsBlack(leave);
  }

  static void ReportChoice(std::string which) {
    EventLogger::LogToAll("ClickSetting", {{"which", which}, {"levelId", GameController::CurrentLevelId()}});
  }

  // Asks players who own a pet for the permission to send notifications, but only once.
  static void TryOpenNotificationView() {
    if (GameData::UserPetInfo().UserPetList.empty() || UserData::HasShowPetNotification) return;
    UserData::HasShowPetNotification = true;
    if (UserData::HasNotificationAuthority) UserData::IsOpenPetNotification = true;
    else ViewController::ShowView("PetNotificationView");
  }
};
COMPONENT(GameSettingView);

}  // namespace
