// A button that does something for as long as a finger is on it.
#ifndef UI_WIDGETS_HOLD_BUTTON_H
#define UI_WIDGETS_HOLD_BUTTON_H

#include "engine/engine.h"

class HoldButton : public Button {
 public:
  void OnHold(Callback<bool> callback) { held_ = std::move(callback); }  // true: the finger comes; false: it goes

 private:
  bool HandlePress(const Finger& finger) override {
    Button::HandlePress(finger);
    held_(true);
    return true;
  }
  void HandleExit() override {
    Button::HandleExit();
    held_(false);
  }
  void HandleRelease(const Finger& finger) override {
    Button::HandleRelease(finger);
    held_(false);
  }

  Callback<bool> held_;
};

#endif
