#include "engine/run/tweens.h"

#include <cmath>
#include <numbers>

#include "engine/camera.h"
#include "engine/objects/life.h"
#include "engine/run/clock.h"
#include "engine/run/process.h"

namespace engine {

namespace inside {

namespace {

float Eased(Ease ease, float t) {
  constexpr float beyond = 1.70158f;                 // 10 % past the end
  auto back = [](float t, float far) { return t * t * ((far + 1) * t - far); };
  auto bounce = [](float t) {                        // four arcs, each lower and shorter
    constexpr float height = 7.5625f, length = 2.75f;
    auto arc = [&](float middle, float top) { return height * (t - middle) * (t - middle) + top; };
    if (t < 1 / length) return arc(0, 0);
    if (t < 2 / length) return arc(1.5f / length, 0.75f);
    if (t < 2.5f / length) return arc(2.25f / length, 0.9375f);
    return arc(2.625f / length, 0.984375f);
  };
  float left = 1 - t;
  switch (ease) {
    case Ease::OutQuad: return 1 - left * left;
    case Ease::Linear: return t;
    case Ease::InQuad: return t * t;
    case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * left * left;
    case Ease::InCubic: return t * t * t;
    case Ease::OutCubic: return 1 - left * left * left;
    case Ease::InOutCubic: return t < 0.5f ? 4 * t * t * t : 1 - 4 * left * left * left;
    case Ease::InQuart: return t * t * t * t;
    case Ease::OutSine: return std::sin(t * std::numbers::pi_v<float> / 2);
    case Ease::InOutSine: return (1 - std::cos(t * std::numbers::pi_v<float>)) / 2;
    case Ease::OutCirc: return std::sqrt(1 - left * left);
    case Ease::InBack: return back(t, beyond);
    case Ease::OutBack: return 1 - back(left, beyond);
    case Ease::InOutBack:
      return t < 0.5f ? back(2 * t, beyond * 1.525f) / 2 : 1 - back(2 * left, beyond * 1.525f) / 2;
    case Ease::OutBounce: return bounce(t);
  }
  return t;
}

enum class What : std::uint8_t { Position, LocalPosition, Angles, LocalAngles, Scale, Alpha, Other };

// One change: of what, from where to where, and since when.
struct Course : Process {
  Object* object = nullptr;                          // there as long as this runs
  std::int64_t begun = 0;                            // frame of its clock
  int frames = 1;
  What what{};
  Ease ease{};
  bool x = false, y = false, z = false;              // the axes that it changes
  bool isInRealTime = false, hasStart = false;
  Vec from, to;
  std::function<void(float)> set;

  void Step(std::int64_t now);
  Vec Now() const;
  void Begin();
  void Set(float share);

 protected:
  void WhenEnded() override;
  void WhenStopped() override { WhenEnded(); }
};

std::vector<std::shared_ptr<Course>> running;        // in the order in which they began: the later one wins
bool hasEnded = false;                               // at least one of them
std::int64_t lastGameFrame = 0;

void Course::WhenEnded() {
  object->tweens--;
  hasEnded = true;
}

Vec Course::Now() const {
  switch (what) {
    case What::Position: return object->World().origin;
    case What::LocalPosition: return object->position;
    case What::Angles: return object->WorldAngles();
    case What::LocalAngles: return object->angles;
    case What::Scale: return object->scale;
    case What::Alpha: return {object->alpha, 0};
    case What::Other: break;
  }
  return {};
}

// A turn takes the shortest way.
float Nearest(float angle, float to) { return angle + std::remainder(to - angle, 360.0f); }

void Course::Begin() {
  hasStart = true;
  from = Now();
  if (what == What::Angles || what == What::LocalAngles)
    from = {Nearest(to.x, from.x), Nearest(to.y, from.y), Nearest(to.z, from.z)};
}

void Course::Set(float share) {
  if (what == What::Other) return Guard([&] { set(share); });
  Vec value = share == 1 ? to : from + (to - from) * share;
  auto take = [&](Vec& into) {
    if (x) into.x = value.x;
    if (y) into.y = value.y;
    if (z) into.z = value.z;
  };
  switch (what) {
    case What::Position: {
      Vec position = object->World().origin;
      take(position);
      return object->SetWorldPosition(position);
    }
    case What::Angles: {
      Vec angles = object->WorldAngles();
      take(angles);
      return object->SetWorldAngles(angles);
    }
    case What::LocalPosition: take(object->position); break;
    case What::LocalAngles: take(object->angles); break;
    case What::Scale: take(object->scale); break;
    case What::Alpha: object->alpha = value.x; return;
    case What::Other: return;
  }
  object->Moved();
}

void Course::Step(std::int64_t now) {
  if (!hasStart) Begin();
  std::int64_t at = now - begun;
  if (at < frames) return Set(Eased(ease, float(at) / float(frames)));
  Set(1);
  End();
}

Tween Start(Object& object, What what, Axes to, Seconds time, Ease ease) {
  auto course = std::make_shared<Course>();
  course->object = &object;
  course->isInRealTime = object.isOnScreen;
  course->begun = object.isOnScreen ? clock.realFrame : clock.gameFrame;
  course->frames = time > 0s ? FramesOf(time) : 0;
  course->what = what;
  course->ease = ease;
  course->x = to.x.has_value();
  course->y = to.y.has_value();
  course->z = to.z.has_value();
  course->to = {to.x.value_or(0), to.y.value_or(0), to.z.value_or(0)};
  object.tweens++;
  running.push_back(course);
  return Tween(std::move(course));
}

}  // namespace

void StepTweens() {
  bool isGameRunning = clock.gameFrame != std::exchange(lastGameFrame, clock.gameFrame);
  for (size_t i = 0, count = running.size(); i < count; i++) {  // one that begins now waits for the next frame
    Course& course = *running[i];
    if (!course.IsRunning()) continue;
    if (course.isInRealTime) course.Step(clock.realFrame);
    else if (isGameRunning) course.Step(clock.gameFrame);
  }
  if (std::exchange(hasEnded, false)) std::erase_if(running, [](auto& course) { return !course->IsRunning(); });
}

void StopTweens(Object& object) {
  for (size_t i = 0; i < running.size() && object.tweens > 0; i++)
    if (running[i]->object == &object) running[i]->Stop();
}

Tween Animate(Object& object, Seconds time, Ease ease, std::function<void(float)> set) {
  Tween tween = Start(object, What::Other, {}, time, ease);
  static_cast<Course&>(*Process::Of(tween)).set = std::move(set);
  return tween;
}

}  // namespace inside

using inside::Object, inside::What;

Tween Node::MoveTo(Axes to, Seconds time, Ease ease) const {
  return inside::Start(Object::Must(*this), What::Position, to, time, ease);
}
Tween Node::LocalMoveTo(Axes to, Seconds time, Ease ease) const {
  return inside::Start(Object::Must(*this), What::LocalPosition, to, time, ease);
}
Tween Node::RotateTo(Axes to, Seconds time, Ease ease) const {
  return inside::Start(Object::Must(*this), What::Angles, to, time, ease);
}
Tween Node::LocalRotateTo(Axes to, Seconds time, Ease ease) const {
  return inside::Start(Object::Must(*this), What::LocalAngles, to, time, ease);
}
Tween Node::ScaleTo(Axes to, Seconds time, Ease ease) const {
  return inside::Start(Object::Must(*this), What::Scale, to, time, ease);
}
Tween Node::ScaleTo(float to, Seconds time, Ease ease) const { return ScaleTo({to, to, to}, time, ease); }
Tween Node::FadeTo(float alpha, Seconds time, Ease ease) const {
  return inside::Start(Object::Must(*this), What::Alpha, {.x = alpha}, time, ease);
}
void Node::StopMoving() const { inside::StopTweens(Object::Must(*this)); }

Tween Camera::SizeTo(float to, Seconds time, Ease ease) {
  return inside::Animate(Object::Must(object), time, ease, [this, to, from = std::optional<float>()](float share) mutable {
    if (!from) from = size_;
    size_ = share == 1 ? to : *from + (to - *from) * share;
  });
}

}  // namespace engine
