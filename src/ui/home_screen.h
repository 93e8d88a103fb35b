// What every home has: the way to the settings, and a word for whoever can't hear the game.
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
  void CheckDeviceMutedStatus();  // once in each start
  Sequence WatchSaving();         // a word when the game can't be saved, and when it can again
  void WarnOfSilence(const std::string& line);

  Ref<Button> setting_ = Child("Setting");
  bool warnsOfSilence_ = FromScene("isShowOpenSound", true);
};

GameData::GameCategory MainCategory();  // for whoever enters it without the list of categories

// A screen that can be the page of one of its tabs
class TabView : public View {
 public:
  virtual void EnterTabMode() = 0;  // it makes room for the bar of tabs and the buttons at the top
};

#endif
