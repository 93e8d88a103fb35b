#include "ui/setting_view.h"

#include "data/game_setup.h"
#include "data/version.h"
#include "engine/controls.h"
#include "engine/store/web.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "services/event_logger.h"
#include "services/outside.h"
#include "ui/widgets/buttons.h"

namespace {

void Report(std::string_view event, bool isOn) {
  EventLogger::LogEvent(event, {{"choice", std::string(isOn ? "on" : "off")}});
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

void OnBtnFeedback() {
  Log("<color=cyan>Click BtnFeedback</color>");
  std::string version(appVersion), subject = "[" + std::string(productName) + " " + version + "(2) Feedback]";
  std::string body = "\n\n\n--------\ndevice: " + The<Device>().Hardware() +
                     "\nos version: " + The<Device>().OperatingSystem() + "\napp version: " + version + "\n";
  Log("feed back body : " + body);
  TheWeb().Open("mailto:" + GameSetup::appConfig().SupportAddress + "?subject=" + ForUrl(subject) +
                "&body=" + ForUrl(body));
  EventLogger::LogEvent("SendFeedback");
}

}  // namespace

void SettingView::Show() {
  PopUpView::Show();
  object.SetLayer(Layer::Top);
  auto bind = [this](Ref<Switch> setting, bool isOn, void (*change)(bool)) {
    setting->Set(isOn);
    setting->OnChange({this, change});
  };
  bind(Child("Sound"), Global::IsActiveSound, OnBtnSound);
  bind(Child("Music"), Global::IsActiveBgm, OnBtnMusic);
  bind(Child("Vibration"), Global::IsActiveVibrate, OnBtnVibration);
  Child("Veil").Add<BesideCard>()->OnClick({this, &SettingView::Dismiss});
  Ref<Button> feedback = Child("Feedback");
  feedback->OnClick({this, OnBtnFeedback});
}
COMPONENT(SettingView);
