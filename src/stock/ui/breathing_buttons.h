// More buttons with manners of their own, and what draws the eye to a button.
#ifndef STOCK_UI_BREATHING_BUTTONS_H
#define STOCK_UI_BREATHING_BUTTONS_H

#include "engine/engine.h"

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
