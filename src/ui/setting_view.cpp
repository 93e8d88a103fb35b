// Sounds, music and vibration, on or off; and a letter to us.
#include <sys/utsname.h>

#include "data/version.h"
#include "engine/store/web.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "engine/controls.h"
#include "game/view.h"

namespace {

constexpr std::string_view productName = "Calmo", supportAddress = "help@calmo.example";

struct SettingView : PopUpView {
  Ref<Switch> m_btn_Sound = Child("Sound"), m_btn_Vibration = Child("Vibration"), m_btn_Music = Child("Music");
  Ref<Button> m_btn_Feedback = Child("Feedback");

  void Show() override {
    PopUpView::Show();
    object.SetLayer(Layer::Top);
    m_btn_Sound->Set(Global::IsActiveSound);
    m_btn_Music->Set(Global::IsActiveBgm);
    m_btn_Vibration->Set(Global::IsActiveVibrate);
    m_btn_Sound->OnChange({this, &SettingView::OnBtnSound});
    m_btn_Music->OnChange({this, &SettingView::OnBtnMusic});
    m_btn_Vibration->OnChange({this, &SettingView::OnBtnVibration});
    m_btn_Feedback->OnClick({this, &SettingView::OnBtnFeedback});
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
    utsname device;
    uname(&device);
    std::string version(appVersion), subject = "[" + std::string(productName) + " " + version + "(2) Feedback]";
    std::string body = std::string("\n\n\n--------\ndevice: ") + device.machine + "\nos version: " + device.sysname + " " +
                       device.release + "\napp version: " + version + "\n";
    TheWeb().Open("mailto:" + std::string(supportAddress) + "?subject=" + ForUrl(subject) + "&body=" + ForUrl(body));
    EventLogger::LogEvent("SendFeedback");
  }
};
COMPONENT(SettingView);

}  // namespace
