// Sounds, music and vibration, on or off, and a letter to us: at home, and over a level.
#ifndef UI_SETTING_VIEW_H
#define UI_SETTING_VIEW_H

#include "game/view.h"

class SettingView : public PopUpView {
 public:
  void Show() override;
};

#endif
