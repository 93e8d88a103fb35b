// Buttons with other manners than the usual one, and what draws the eye to a button.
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

// It breathes by itself, gives way further, and answers every tap without a sound.
class LoopScaleButton : public Button {
 public:
  LoopScaleButton();
  void TriggerLoopScale() { Breathe(); }
  void ForceCancelLoopScale() { Breathe(false); }
};

// One without a sound, whose text may say how far it gives way: "downScale", and how long it rests: "clickDelay".
class ButtonScale : public Button {
 public:
  ButtonScale();
};

// Sits on the "Veil" of a screen: it answers taps beside the card, "Body", once that has grown.
class BesideCard : public Widget {
 public:
  void OnClick(Callback<> callback) { clicked_ = std::move(callback); }

 private:
  bool TakesTouchAt(Vec worldPoint) const override;
  bool HandlePress(const Finger&) override { return true; }
  void HandleClick(const Finger&) override { clicked_(); }

  Node card_ = object.Parent().Child("Body");
  Callback<> clicked_;
};

// A move without end, such as an ArrowMoveEffect or a NextBtnBreathingEffect.
class ButtonScaler : public Component {
 public:
  void Pause() { moves_.Pause(); }
  void Restart() { moves_.Restart(); }

 private:
  virtual Tween InitSequence() = 0;
  void BeforeFirstFrame() override { moves_ = InitSequence(); }

  Tween moves_;
};

// It tells where a finger comes and goes, and holds its ButtonScaler still meanwhile. Taps in quick succession count
// as one, unless its text says "quickEnabled".
class ButtonHandler : public Button {
 public:
  ButtonHandler();
  template <class T> static Ref<T> FindScrollParent(Node thing) { return thing.Parent().Above<T>(); }

  Callback<Vec> onDown, onExit, onUp;  // in pixels of the screen

 private:
  bool HandlePress(const Finger&) override;
  void HandleExit() override;
  void HandleRelease(const Finger&) override;
  void HandleClick(const Finger&) override;
  bool HandleDragBegin(const Finger&) override;
  void WhenHidden() override;
  void LetGo();

  bool scales_ = FromScene("autoScale", true), isQuick_ = FromScene("quickEnabled", false);
  std::optional<int> finger_;  // that is on it
  bool isDrag_ = false;
  Seconds lastTap_{-1};
  Awaitable restart_;
};

#endif
