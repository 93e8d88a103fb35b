// A button that is held down, and a widget for taps beside the card of a popup.
#ifndef UI_WIDGETS_BUTTONS_H
#define UI_WIDGETS_BUTTONS_H

#include "engine/engine.h"

// A button that acts for as long as a finger presses it.
class HoldButton : public Button {
 public:
  // Called with true when the finger presses the button, and with false when the finger leaves it or lifts.
  void OnHold(Callback<bool> callback) { held_ = std::move(callback); }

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

// Handles taps beside the card of a popup. It belongs on the node "Veil"; the card is its sibling "Body". Ignores taps
// until the card has grown to its full size.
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
