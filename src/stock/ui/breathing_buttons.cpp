/*
 * Configures variants of the button through settings of the base class, and defines endless and
 * one-time animations for buttons. ButtonHandler remembers the finger that presses it. Leaving,
 * releasing, dragging and hiding all end the press in LetGo, which acts once per press. A press
 * pauses the ButtonScaler on the same node, and LetGo restarts it after a short delay.
 */
#include "stock/ui/breathing_buttons.h"

#include "engine/time.h"

LoopScaleButton::LoopScaleButton() {
  pressedSize_ = 0.85f;
  clickGap_ = 0s;
  isQuiet_ = true;
  Breathe(FromScene("autoLoopScale", true));
}
COMPONENT(LoopScaleButton);

ButtonScale::ButtonScale() {
  pressedSize_ = FromScene("downScale", pressedSize_);
  clickGap_ = Seconds(float(FromScene("clickDelay", clickGap_.count())));
  isQuiet_ = true;
}
COMPONENT(ButtonScale);

// ---- ButtonHandler

ButtonHandler::ButtonHandler() {
  if (!scales_) pressedSize_ = 1;
  // The base class needs no gap, as HandleClick measures its own pause.
  clickGap_ = 0s;
  isQuiet_ = true;
}

bool ButtonHandler::HandlePress(const Finger& finger) {
  // A press that isn't new keeps the flag, so that a finger returning from a drag doesn't click.
  if (finger.isNew) isDrag_ = false;
  finger_ = finger.index;
  // Without this, a restart still pending from the last release would set the effect moving during
  // a new press within 0.2 s.
  restart_.Stop();
  if (Ref<ButtonScaler> scaler = object.Get<ButtonScaler>(); scaler && scales_) scaler->Pause();
  Button::HandlePress(finger);
  onDown(finger.position);
  return true;
}

void ButtonHandler::HandleExit() {
  std::vector<Finger> fingers = AllFingers();
  // Once LetGo has emptied finger_, it equals no index, so nothing is found and onExit isn't
  // called again.
  auto finger = std::ranges::find_if(fingers, [this](const Finger& each) { return each.index == finger_; });
  if (finger == fingers.end()) return;  // a drag has already ended the press
  LetGo();
  onExit(finger->position);
}

void ButtonHandler::HandleRelease(const Finger& finger) {
  LetGo();
  onUp(finger.position);
}

// Returns false, so that the scroll view around the button handles the drag.
bool ButtonHandler::HandleDragBegin(const Finger&) {
  isDrag_ = true;
  HandleExit();
  return false;
}

void ButtonHandler::HandleClick(const Finger& finger) {
  constexpr Seconds pause = 0.5s;
  if (isDrag_) return;
  // Ignored taps are recorded too. Of taps at 1 s, 1.4 s and 1.8 s only the first counts, as the
  // others follow 0.4 s after the one before. The initial value of -1 lets the very first tap
  // through.
  Seconds sinceLast = TimeSinceStart() - std::exchange(lastTap_, TimeSinceStart());
  if (isQuick_ || sinceLast >= pause) Button::HandleClick(finger);
}

void ButtonHandler::WhenHidden() {
  LetGo();
  Button::WhenHidden();
  // Called at each hiding, even if no finger was on the button. There is no finger to ask, so the
  // position is zero.
  onExit({});
}

void ButtonHandler::LetGo() {
  if (!std::exchange(finger_, {})) return;
  Button::HandleExit();
  if (Ref<ButtonScaler> scaler = object.Get<ButtonScaler>(); scaler && scales_)
    restart_ = After(0.2s, [scaler] { scaler->Restart(); });
}
COMPONENT(ButtonHandler);

// ---- Attention effects, attached to buttons in scene files

namespace {

struct ArrowMoveEffect : ButtonScaler {  // moves left and right
  // Goes 10 to the right of the resting place, then 20 back to 10 left of it, and returns the same
  // way.
  Tween InitSequence() override {
    Timeline moves(this);
    moves.Append(object.LocalMoveTo({.x = 10}, 0.3s).Relative());
    moves.Append(object.LocalMoveTo({.x = -20}, 0.3s).Relative());
    return moves.ThereAndBack(Looping);
  }
};
COMPONENT(ArrowMoveEffect);

struct NextBtnBreathingEffect : ButtonScaler {  // grows and shrinks
  Tween InitSequence() override {
    Vec scale = object.Scale();
    return object.ScaleTo({.x = scale.x + 0.12f, .y = scale.y + 0.12f}, 0.5s).From(scale).ThereAndBack(Looping);
  }
};
COMPONENT(NextBtnBreathingEffect);

struct ScaleShowAnimation2 : Component {  // slowly scales up from zero
  Seconds delay_ = FromScene("delayTime", 0s);

  void BeforeFirstFrame() override {
    constexpr float speed = 0.35f;  // length of the scale vector per second
    // Read before the scale is set to zero, as it is the target. A scale of (1, 1) has the length
    // 1.41 and takes about 4 s.
    Vec oriScale = object.Scale();
    object.SetScale(0);
    object.ScaleTo(oriScale, Seconds(Length(oriScale) / speed), Ease::OutCirc).Delay(delay_);
  }
};
COMPONENT(ScaleShowAnimation2);

}  // namespace
