// Sounds, music and vibration, on or off; a letter to us; and over a level, the ways out of it.
#include <sys/utsname.h>

#include "data/pet_data.h"
#include "data/version.h"
#include "engine/controls.h"
#include "engine/store/web.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "services/event_logger.h"
#include "ui/forms.h"

namespace {

constexpr std::string_view productName = "Calmo", supportAddress = "help@calmo.example";

struct SettingView : PopUpView {
  Ref<Switch> sound_ = Child("Sound"), vibration_ = Child("Vibration"), music_ = Child("Music");
  Ref<Button> feedback_ = Child("Feedback");

  void Show() override {
    PopUpView::Show();
    object.SetLayer(Layer::Top);
    sound_->Set(Global::IsActiveSound);
    music_->Set(Global::IsActiveBgm);
    vibration_->Set(Global::IsActiveVibrate);
    sound_->OnChange({this, &SettingView::OnBtnSound});
    music_->OnChange({this, &SettingView::OnBtnMusic});
    vibration_->OnChange({this, &SettingView::OnBtnVibration});
    feedback_->OnClick({this, &SettingView::OnBtnFeedback});
  }

  void OnBtnSound(bool isOn) {
    Global::IsActiveSound = isOn;
    isOn ? SoundMgr::OpenSound() : SoundMgr::CloseSound();
    Report("ChangeSound", isOn);
  }

  void OnBtnMusic(bool isOn) {
    Global::IsActiveBgm = isOn;
    isOn ? SoundMgr::OpenBgm() : SoundMgr::CloseBgm();
    Report("ChangeMusic", isOn);
  }

  void OnBtnVibration(bool isOn) {
    Global::IsActiveVibrate = isOn;
    Report("ChangeVIbration", isOn);
  }

  static void Report(std::string_view event, bool isOn) {
    EventLogger::LogEvent(event, {{"choice", std::string(isOn ? "on" : "off")}});
  }

  void OnBtnFeedback() {
    Log("<color=cyan>Click BtnFeedback</color>");
    utsname device;
    uname(&device);
    std::string version(appVersion), subject = "[" + std::string(productName) + " " + version + "(2) Feedback]";
    std::string body = std::string("\n\n\n--------\ndevice: ") + device.machine + "\nos version: " + device.sysname +
                       " " + device.release + "\napp version: " + version + "\n";
    Log("feed back body : " + body);
    TheWeb().Open("mailto:" + std::string(supportAddress) + "?subject=" + ForUrl(subject) + "&body=" + ForUrl(body));
    EventLogger::LogEvent("SendFeedback");
  }
};
COMPONENT(SettingView);

// Given: whether home has its new look; what to do when the player goes on with the level
struct GameSettingView : SettingView {
  Ref<Button> close_ = Child("Close"), levelList_ = Child("LevelList"), home_ = Child("Home"),
              newHome_ = Child("NewHome");
  Callback<> goOn_;

  void Init(const Values& data) override {
    goOn_ = data.Get<Callback<>>(1);
    if (data.Get<bool>(0)) return;
    newHome_.Hide();
    levelList_.Show();
    home_.Show();
  }

  void Show() override {
    SettingView::Show();
    close_->OnClick({this, &GameSettingView::OnBtnClose});
    levelList_->OnClick({this, &GameSettingView::OnBackLevelList});
    for (Ref<Button> home : {home_, newHome_}) home->OnClick({this, &GameSettingView::OnBackHome});
  }

  void OnBtnClose() {
    ReportChoice("close");
    Run(Dismiss());
    goOn_();
  }

  void OnBackLevelList() {
    constexpr auto leave = [] {
      GameController::ResetGameState();
      GameData::PageIndex = (GameController::CurrentLevelIndex() - 1) / GameConfig::Data::PAGE_ITEM_LIMIT;
      GameController::BackLevelSelectView();
      TryOpenNotificationView();
    };
    ReportChoice("levelList");
    if (Leave()) QZCommon::UIExtension::TransitionsBlack(leave);
  }

  void OnBackHome() {
    constexpr auto leave = [] {
      GameController::GoHome();
      TryOpenNotificationView();
    };
    ReportChoice("home");
    if (Leave()) QZCommon::UIExtension::TransitionsBlack(leave);
  }

  static void ReportChoice(std::string which) {
    EventLogger::LogToAll("ClickSetting", {{"which", which}, {"levelId", GameController::CurrentLevelId()}});
  }

  // Once, whoever has a pet is asked whether it may call for its food.
  static void TryOpenNotificationView() {
    if (GameData::UserPetInfo().UserPetList.empty() || UserData::HasShowPetNotification) return;
    if (!ResManager::IsExist("PetNotificationView")) return;  // not drawn yet
    UserData::HasShowPetNotification = true;
    if (UserData::HasNotificationAuthority) UserData::IsOpenPetNotification = true;
    else ViewController::ShowView("PetNotificationView");
  }
};
COMPONENT(GameSettingView);

}  // namespace
