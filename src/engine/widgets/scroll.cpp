#include "engine/scroll.h"

#include <cmath>

#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/run/clock.h"
#include "engine/touches.h"
#include "engine/widgets/area.h"

namespace engine {

using inside::Object;

namespace {

constexpr float frame = 1.f / inside::framesPerSecond;
constexpr float friction = 2.1f;     // slows down a coasting list by the factor e^-friction per second
constexpr float pull = 11;           // strength of the spring that moves the list to its resting position
constexpr float slowest = 12;        // in pixels per second; slower motion isn't visible
constexpr size_t framesOfSpeed = 5;  // number of frames over which the finger's speed is measured

// Beyond its ends, the list follows the finger less and less, and never further than the length of its window.
float Stretched(float beyond, float window) { return beyond * window * 0.55f / (window + beyond * 0.55f); }

}  // namespace

ScrollView::ScrollView() : content_(object.Child("Content")), isHorizontal_(FromScene("isHorizontal", false)) {
  Object& window = *Object::Of(object);
  if (!content_) content_ = object.Create("Content");
  start_ = content_.LocalPosition();
  window.window = inside::AreaOf(window);
  if (window.window.width <= 0) LogError(object.Name() + " has no size to scroll in");
}

float ScrollView::WindowLength() const {
  const Rect& window = Object::Must(object).window;
  return isHorizontal_ ? window.width : window.height;
}

// Returns the greatest scroll offset. It leaves the same margin at the end of the content as the drawing has at the
// beginning.
float ScrollView::MeasureMaxOffset() {
  Rect window = Object::Must(object).window, all = inside::AreaWithAllBelow(Object::Must(content_));
  Vec size = content_.Scale();
  if (all.width <= 0) return 0;
  if (isHorizontal_) {
    float margin = start_.x + all.x * size.x - window.x;
    return std::max(all.width * size.x + 2 * margin - window.width, 0.f);
  }
  float margin = window.y + window.height - (start_.y + (all.y + all.height) * size.y);
  return std::max(all.height * size.y + 2 * margin - window.height, 0.f);
}

void ScrollView::BeforeFirstFrame() { maxOffset_ = MeasureMaxOffset(); }

void ScrollView::Put(float offset) {
  if (offset == offset_) return;
  offset_ = offset;
  content_.SetLocalPosition(isHorizontal_ ? Vec(start_.x - offset, start_.y) : Vec(start_.x, start_.y + offset));
  WhenMoved();
}

float ScrollView::Position() const {
  float fraction = maxOffset_ > 0 ? std::clamp(offset_ / maxOffset_, 0.f, 1.f) : 0;
  return isHorizontal_ ? fraction : 1 - fraction;
}

void ScrollView::SetPosition(float position) {
  maxOffset_ = MeasureMaxOffset();
  if (maxOffset_ > 0) SetScrollOffset(maxOffset_ * std::clamp(isHorizontal_ ? position : 1 - position, 0.f, 1.f));
}

void ScrollView::ScrollTo(Node item, Seconds time) {
  Vec middle = Object::Must(object).window.Centre();
  Vec there = object.ToLocal(item.ToWorld(inside::AreaWithAllBelow(Object::Must(item)).Centre()));
  float further = isHorizontal_ ? there.x - middle.x : middle.y - there.y;
  maxOffset_ = MeasureMaxOffset();
  float offset = std::clamp(offset_ + further, 0.f, maxOffset_);
  if (time <= 0s) return SetScrollOffset(offset);
  velocity_ = 0;
  Change(this, [this] { return offset_; }, offset, time, [this](float now) { SetScrollOffset(now); }).OwnedBy(object);
}

void ScrollView::SetScrollOffset(float offset) {
  velocity_ = 0;
  Put(offset);
}

// ---- Touch

bool ScrollView::HandlePress(const Finger&) {
  velocity_ = 0;  // stops a coasting list
  return isHeld_ = true;
}

bool ScrollView::IsRunning() const {
  constexpr float fast = 200;  // in pixels per second; pressing a faster list only stops it
  return !isDragged_ && std::abs(velocity_) > fast;
}

bool ScrollView::HandleDragBegin(const Finger& finger) {
  bool isAcross = std::abs(finger.swipe.x) > std::abs(finger.swipe.y);
  if (isAcross != isHorizontal_) return false;
  maxOffset_ = MeasureMaxOffset();
  object.StopTweens();
  isDragged_ = true;
  dragFinger_ = finger.index;
  isHeld_ = false;
  float length = std::max(Length(finger.swipe), inside::longestClick);
  // Begins the drag at the point where the movement became too long for a click, so that the rest of a fast flick
  // counts.
  pointer_ = finger.position - finger.swipe * (1 - inside::longestClick / length);
  dragFrom_ = isHorizontal_ ? pointer_.x : pointer_.y;
  offsetAtDrag_ = offset_;
  recentOffsets_ = {offset_};
  dragBegan_();
  pointer_ = finger.position;
  return true;
}

void ScrollView::HandleDrag(const Finger& finger) {
  if (!isDragged_ || finger.index != dragFinger_) return;
  pointer_ = finger.position;
  float pixels = Canvas().height / Screen().height;
  float offset = offsetAtDrag_ + (isHorizontal_ ? dragFrom_ - pointer_.x : pointer_.y - dragFrom_) * pixels;
  if (offset < 0) offset = -Stretched(-offset, WindowLength());
  if (offset > maxOffset_) offset = maxOffset_ + Stretched(offset - maxOffset_, WindowLength());
  Put(offset);
  recentOffsets_.push_back(offset_);
  if (recentOffsets_.size() > framesOfSpeed) recentOffsets_.erase(recentOffsets_.begin());
  velocity_ = (recentOffsets_.back() - recentOffsets_.front()) / (float(recentOffsets_.size() - 1) * frame);
}

void ScrollView::HandleDragEnd(const Finger& finger) {
  if (finger.index == dragFinger_) EndDrag();
}

void ScrollView::EndDrag() {
  if (!std::exchange(isDragged_, false)) return;
  WhenLetGo();
  dragEnded_();
}

void ScrollView::WhenHidden() {
  isHeld_ = false;
  EndDrag();
}

// ---- Animation

void ScrollView::EveryFrame(Seconds) {
  if (isDragged_ || isHeld_) return;
  std::optional<float> goal = Goal();
  if (offset_ < 0 || offset_ > maxOffset_) goal = std::clamp(offset_, 0.f, maxOffset_);
  if (goal) {
    // A critically damped spring. It continues with the current speed, so that nothing jerks.
    float far = offset_ - *goal, push = (velocity_ + pull * far) * frame, left = std::exp(-pull * frame);
    if (std::abs(far) < 0.5f && std::abs(velocity_) < slowest) {
      velocity_ = 0;
      return Put(*goal);
    }
    velocity_ = (velocity_ - pull * push) * left;
    return Put(*goal + (far + push) * left);
  }
  if (velocity_ == 0) return;
  velocity_ *= std::exp(-friction * frame);
  if (std::abs(velocity_) < slowest) velocity_ = 0;
  Put(offset_ + velocity_ * frame);
}
COMPONENT(ScrollView);

}  // namespace engine
