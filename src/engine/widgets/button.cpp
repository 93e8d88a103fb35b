#include <cmath>
#include <numbers>

#include "engine/inside.h"
#include "engine/objects/object.h"
#include "engine/run/clock.h"
#include "engine/time.h"
#include "engine/ui.h"

namespace engine {

using inside::Object;

namespace {

constexpr float frame = 1.f / inside::framesPerSecond;
constexpr float breathSize = 0.92f;
constexpr float breathDelay = 0.3f, breathLength = 1.4f;  // in seconds; breathLength is for a full cycle

void (*playClick)() = nullptr;

}  // namespace

void SetClickSound(void (*play)()) { playClick = play; }

Button::Button()
    : isQuiet_(FromScene("isQuiet", false)),
      isInteractive_(FromScene("isInteractive", true)),
      isBreathing_(FromScene("breathes", false)) {
  if (!isInteractive_) isInteractive_ = true, SetInteractive(false);
}

// Copies both scales, so that the copy of a pressed button returns to the unpressed size.
void Button::CopyFrom(const Component& original) {
  CopyFields(original, &Button::isInteractive_, &Button::isBreathing_, &Button::ownScale_, &Button::baseScale_);
  UpdateLook();
}

void Button::SetInteractive(bool isInteractive) {
  if (std::exchange(isInteractive_, isInteractive) == isInteractive) return;
  if (!isInteractive) SetPressed(false);
  UpdateLook();
}

void Button::Breathe(bool isBreathing) {
  isBreathing_ = isBreathing;
  breath_ = 0;
}

// The button reacts in the same frame: it gets darker, and begins to shrink.
void Button::SetPressed(bool isPressed) {
  isPressed_ = isPressed;
  breath_ = 0;
  if (isPressed) depth_ = std::max(depth_, 0.2f);
  UpdateLook();
}

void Button::UpdateLook() {
  Object& node = Object::Must(object);
  node.veil = isPressed_ ? Color("#8B464422") : Color(1, 1, 1, 0);
  node.isGreyed = !isInteractive_;
}

bool Button::HandlePress(const Finger&) {
  if (isInteractive_) SetPressed(true);
  return true;
}
void Button::HandleExit() { SetPressed(false); }
void Button::HandleRelease(const Finger&) { SetPressed(false); }

void Button::HandleClick(const Finger&) {
  if (!isInteractive_ || TimeSinceStart() - lastClick_ < clickGap_) return;
  lastClick_ = TimeSinceStart();
  if (playClick && !isQuiet_) playClick();
  clicked_();
}

// Animates the size with a spring: the button shrinks fast when it is pressed, and overshoots a little after the
// release. If other code sets the scale meanwhile, the button returns to that scale.
void Button::EveryFrame(Seconds) {
  if (!isPressed_ && depth_ == 0 && speed_ == 0 && !isBreathing_ && ownScale_ == Vec()) return;
  constexpr float stiffness = 520, heavy = 44, light = 24;
  float target = isPressed_ ? 1 : 0;
  speed_ += ((target - depth_) * stiffness - speed_ * (isPressed_ ? heavy : light)) * frame;
  depth_ += speed_ * frame;
  if (std::abs(target - depth_) < 0.004f && std::abs(speed_) < 0.1f) depth_ = target, speed_ = 0;

  float size = 1 - depth_ * (1 - pressedSize_);
  if (isBreathing_ && !isPressed_) {
    breath_ += frame;
    float fraction = std::max(breath_ - breathDelay, 0.f) / breathLength;
    size *= 1 - (1 - breathSize) * (1 - std::cos(fraction * 2 * std::numbers::pi_v<float>)) / 2;
  }
  Object& node = Object::Must(object);
  if (node.scale != ownScale_) baseScale_ = node.scale;
  node.scale = ownScale_ = {baseScale_.x * size, baseScale_.y * size, baseScale_.z};
  if (size == 1 && !isBreathing_) ownScale_ = {};
  node.Moved();
}

void Button::WhenHidden() {
  Object& node = Object::Must(object);
  if (ownScale_ != Vec() && node.scale == ownScale_) node.scale = baseScale_, node.Moved();
  ownScale_ = {};
  depth_ = speed_ = breath_ = 0;
  isPressed_ = false;
  UpdateLook();
}
COMPONENT(Button);

}  // namespace engine
