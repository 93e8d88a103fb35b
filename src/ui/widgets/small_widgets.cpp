/*
 * Moves nodes in answer to two kinds of events: a banner that comes or goes, and a finger that
 * drags. Both components store their last state and act only when it changes, so repeated events
 * neither add up nor repeat a callback.
 */
#include "ui/widgets/small_widgets.h"

#include "data/global.h"
#include "engine/messages.h"
#include "foundation/engine_extension.h"

AboveBanner::AboveBanner() : banner_(Listen<bool>("ShowBanner", {this, &AboveBanner::Adjust})) {
  Adjust(Global::IsBannerActive);
}

void AboveBanner::Adjust(bool isBannerShown) {
  if (std::exchange(isRaised_, isBannerShown) == isBannerShown) return;
  EngineExtension::AddLocalPositionY(object, isBannerShown ? by_ : -by_);
}
COMPONENT(AboveBanner);

void ImageDrap::SetImageDragCallback(Callback<> left, Callback<> right, Callback<> stop) {
  left_ = std::move(left);
  right_ = std::move(right);
  stop_ = std::move(stop);
}

bool ImageDrap::HandleDragBegin(const Finger& finger) {
  // Takes off the way already swiped, so sides are measured from where the finger was before this
  // move.
  startX_ = finger.position.x - finger.swipe.x;
  return true;
}

void ImageDrap::HandleDrag(const Finger& finger) {
  if (finger.position.x != startX_) Tilt(finger.position.x > startX_ ? 1 : -1);
}

void ImageDrap::Tilt(int side) {
  if (std::exchange(side_, side) == side) return;
  constexpr float rotateZ = 15;
  object.StopTweens();
  object.LocalRotateTo({.z = -rotateZ * float(side)}, 0.25s);
  // A copy is called, so the callback may set new callbacks while it runs.
  Callback<> tilted = side < 0 ? left_ : side > 0 ? right_ : stop_;
  tilted();
}
COMPONENT(ImageDrap);
