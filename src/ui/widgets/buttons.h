// Buttons with other manners than the usual one.
#ifndef UI_WIDGETS_BUTTONS_H
#define UI_WIDGETS_BUTTONS_H

#include "engine/engine.h"

// It does something for as long as a finger is on it.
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

// Sits on the "Veil" of a screen: it answers taps beside the card, "Body", once that has grown.
class BesideCard : public Widget {
 public:
  void OnClick(Callback<> callback) { clicked_ = std::move(callback); }

 private:
  bool TakesTouchAt(Vec worldPoint) const override;
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override { clicked_(); }

  Ref<ScreenRect> card_ = object.Parent().Child("Body").Add<ScreenRect>();
  Callback<> clicked_;
};

#endif
