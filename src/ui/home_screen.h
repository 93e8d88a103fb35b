// Base of all home screens: the settings button, and warnings when the device is muted or the game can't be saved.
#ifndef UI_HOME_SCREEN_H
#define UI_HOME_SCREEN_H

#include "game/view.h"

class HomeScreen : public View {
 public:
  HomeScreen();
  void Show() override;

 protected:
  static void CheckTapPetNotifyEnterApp();

 private:
  void CheckDeviceMutedStatus();  // warns if the device is muted, but only once per launch
  Sequence WatchSaving();         // shows a message when saving fails, and when it works again
  void WarnOfSilence(const std::string& line);

  Ref<Button> setting_ = Child("Setting");
  bool warnsOfSilence_ = FromScene("isShowOpenSound", true);
};

GameData::GameCategory MainCategory();  // the main collection, for callers that don't have the list of categories

// A screen that can also be a tab of the home screen.
class TabView : public View {
 public:
  virtual void EnterTabMode() = 0;  // makes room for the tab bar and the buttons at the top
};

#endif
