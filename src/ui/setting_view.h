// The settings: switches for sounds, music and vibration, and a button to send feedback by e-mail.
#ifndef UI_SETTING_VIEW_H
#define UI_SETTING_VIEW_H

#include "game/view.h"

class SettingView : public PopUpView {
 public:
  void Show() override;
};

#endif
