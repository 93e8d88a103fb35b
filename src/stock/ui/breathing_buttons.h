// Buttons with special behaviour, and effects that draw attention to a button.
#ifndef STOCK_UI_BREATHING_BUTTONS_H
#define STOCK_UI_BREATHING_BUTTONS_H

#include "engine/engine.h"

// A silent button that pulses by itself, shrinks more than usual buttons when pressed, and accepts clicks in quick
// succession.
class LoopScaleButton : public Button {
 public:
  LoopScaleButton();
  void TriggerLoopScale() { Breathe(); }
  void ForceCancelLoopScale() { Breathe(false); }
};

// A silent button. The scene can set how far it shrinks ("downScale") and the minimum time between clicks
// ("clickDelay").
class ButtonScale : public Button {
 public:
  ButtonScale();
};

// Base of endless animations such as ArrowMoveEffect and NextBtnBreathingEffect.
class ButtonScaler : public Component {
 public:
  void Pause() { moves_.Pause(); }
  void Restart() { moves_.Restart(); }

 private:
  virtual Tween InitSequence() = 0;
  void BeforeFirstFrame() override { moves_ = InitSequence(); }

  Tween moves_;
};

// Reports presses and releases with their positions, and pauses its ButtonScaler during a press. Clicks within half a
// second are ignored, unless "quickEnabled" is set in the scene.
class ButtonHandler : public Button {
 public:
  ButtonHandler();
  template <class T> static Ref<T> FindScrollParent(Node node) { return node.Parent().GetInParents<T>(); }

  Callback<Vec> onDown, onExit, onUp;  // positions in screen pixels

 private:
  bool HandlePress(const Finger&) override;
  void HandleExit() override;
  void HandleRelease(const Finger&) override;
  void HandleClick(const Finger&) override;
  bool HandleDragBegin(const Finger&) override;
  void WhenHidden() override;
  void LetGo();

  bool scales_ = FromScene("autoScale", true), isQuick_ = FromScene("quickEnabled", false);
  std::optional<int> finger_;  // index of the finger on the button
  bool isDrag_ = false;
  Seconds lastTap_{-1};
  Awaitable restart_;
};

#endif
