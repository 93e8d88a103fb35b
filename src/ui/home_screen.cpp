#include "ui/home_screen.h"

#include "data/translations.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/ui_extension.h"
#include "services/sound_utility.h"

HomeScreen::HomeScreen() { SoundMgr::PlayBGM(); }

void HomeScreen::Show() {
  setting_->OnClick([] { ViewController::ShowView("SettingView"); });
  CheckDeviceMutedStatus();
  Run(WatchSaving());
}

// Only loads the saved feature switches: opening the game from a pet notification needs nothing else.
void HomeScreen::CheckTapPetNotifyEnterApp() { Global::RemoteConfig(); }

void HomeScreen::CheckDeviceMutedStatus() {
  bool wantsSound = Global::IsActiveBgm || Global::IsActiveSound;
  if (!Global::RemoteConfig().CheckMutedStatus || !warnsOfSilence_ || !wantsSound) return;
  if (std::exchange(GameController::isCheckMutedStatus, true)) return;
  bool isTurnedDown = SoundUtility::GetSystemVolume() == 0;
  if (The<Device>().Platform() == "Android") {
    if (isTurnedDown) WarnOfSilence("Android设备处于静音状态 (this Android device is muted)");
    return;
  }
  Log("iOS设备静音状态检测 (is this iOS device muted?)");
  Callback<int> answer(this, [=, this](int isMuted) {
    if (isMuted || isTurnedDown) WarnOfSilence("设备处于静音状态 (the device is muted)");
  });
  AudioSilenceChecker::CheckSoundSwitchStatus(answer);
}

void HomeScreen::WarnOfSilence(const std::string& line) {
  if (!std::exchange(warnsOfSilence_, false)) return;  // the mute check may call back twice
  Log(line);
  ViewController::ShowView("CheckMutedView");
}

Sequence HomeScreen::WatchSaving() {
  static bool isSaved = true;
  for (;;) {
    co_await 2s;
    EngineSetting::Save();  // tries again, as the player may have freed storage space
    const bool wasSaved = std::exchange(isSaved, EngineSetting::CanSave() && !EngineSetting::HasUnsavedChanges());
    if (isSaved == wasSaved) continue;
    const char* words = isSaved                    ? "Your game is saved again"
                        : EngineSetting::CanSave() ? "Can't save. Is the storage full?"
                                                   : "Your saved game can't be read now";
    QZCommon::UIExtension::OpenToast({.Msg = Translate(words), .Time = 4s});
  }
}

GameData::GameCategory MainCategory() {
  GameData::GameCategory category;
  category.categoryId = "CalmoGame";
  category.Name = "CalmoPuzzle";
  category.gameCategoryEnumName = GameCategoryEnum::CalmoGame;
  return category;
}
