#include "engine/run/tweens.h"

#include <cmath>

#include "engine/inside.h"
#include "engine/objects/life.h"
#include "engine/run/clock.h"
#include "engine/run/course.h"

namespace engine {

namespace inside {

namespace {

// In the order in which they began: if several change the same value, the latest one wins
std::vector<std::shared_ptr<Course>> courses;
bool hasLeft = false;  // at least one tween has ended, and must be removed from the list
std::int64_t lastGameFrame = 0;

bool IsGone(const Node& thing) { return thing != Node() && !thing; }

template <class F> void StopThose(const Object& object, F isMeant) {
  for (size_t i = 0; i < courses.size() && object.tweens > 0; i++)
    if (courses[i]->IsRunning() && isMeant(*courses[i])) courses[i]->Stop();
}

}  // namespace

void StepTweens() {
  bool isGameRunning = clock.gameFrame != std::exchange(lastGameFrame, clock.gameFrame);
  for (size_t i = 0, count = courses.size(); i < count; i++) {  // tweens that begin now wait for the next frame
    Course& course = *courses[i];
    if (!course.IsRunning() || course.isPart || course.isPaused) continue;
    if (!isGameRunning && !course.isInRealTime) continue;
    AtWork atWork(Object::Of(course.owner));
    course.Step();
  }
  if (!std::exchange(hasLeft, false)) return;
  std::erase_if(courses, [](auto& course) { return !(course->isListed = course->IsRunning()); });
}

void StopTweens(Object& object) {
  StopThose(object, [&](const Course& course) {
    return Object::Of(course.changed) == &object || Object::Of(course.owner) == &object;
  });
}

void CallSafely(const Callback<>& callback) {
  if (callback) Guard([&] { callback(); });
}

// ---- Beginning and end

std::shared_ptr<Course> Course::Of(const Tween& tween) { return std::static_pointer_cast<Course>(Process::Of(tween)); }

Tween Course::Start(Node what, Node whose, Seconds time) {
  changed = what;
  owner = whose;
  frames = time > 0s ? FramesOf(time) : 0;
  isInRealTime = Object::Must(what == Node() ? whose : what).isOnScreen;
  Enter();
  return Tween(shared_from_this());
}

void Course::Count(int by) {
  if (Object* object = Object::Of(changed)) object->tweens += by;
  if (Object* object = Object::Of(owner)) object->tweens += by;
}

void Course::Enter() {
  Count(1);
  GoFrom(0);
  if (!std::exchange(isListed, true)) courses.push_back(std::static_pointer_cast<Course>(shared_from_this()));
}

void Course::Leave() {
  Count(-1);
  hasLeft = true;
}

void Course::WhenEnded() {
  Leave();
  if (asides && !isPart) CallSafely(asides->onEnd);
}

bool Course::Revive() {
  if (IsRunning()) return true;
  if (IsGone(changed) || IsGone(owner)) return false;
  state = State::Running;
  Enter();
  WhenRevived();
  return true;
}

void Course::Tie(Node& tie, Node thing) {
  Object::Must(thing);
  if (IsRunning()) Count(-1);
  tie = thing;
  if (IsRunning()) Count(1);
}

// ---- Time

std::int64_t Course::Now() const { return isInRealTime ? clock.realFrame : clock.gameFrame; }
std::int64_t Course::At() const { return Now() - zero; }
void Course::GoFrom(std::int64_t at) { zero = Now() - at; }
double Course::LastFrame() const { return delay + double(frames) * std::max(ways, 1); }

// Runs for each tween in each frame, so it must be fast: it calculates with whole frames.
void Course::Step() {
  int since = int(At()) - delay, passed = 0;
  if (since < 0 || !HasBegun()) return;
  bool isOver = ways > 0 && since >= frames * ways;
  if (isOver) passed = ways - 1;
  else if (since > frames && frames > 0) passed = (since - 1) / frames;  // the last frame of a way still belongs to it
  Show(passed, isOver || frames == 0 ? 1 : float(since - passed * frames) / float(frames));
  bool hasBegunAgain = At() - delay < since;
  if (isOver && IsRunning() && !hasBegunAgain) End();
}

void Course::Place(double at) {
  double since = at - delay;
  if (since < 0) {
    if (hasStart) PutBack();
    way = 0;
    return;
  }
  if (!HasBegun()) return;
  double run = frames > 0 ? since / frames : std::max(ways, 1);
  int passed = std::max(0, int(std::ceil(run)) - 1);
  if (ways > 0) passed = std::min(passed, ways - 1);
  Show(passed, std::min(1.0f, float(run - passed)));
}

bool Course::HasBegun() {
  if (asides && asides->isOwnerAlive && !asides->isOwnerAlive()) Stop();
  if (hasStart || !IsRunning()) return IsRunning();
  hasStart = true;
  ReadStart();
  return IsRunning();
}

void Course::Show(int passed, float share) {
  if (passed != way) {
    ChangeWay(passed);
    way = passed;
  }
  if (isThereAndBack && way % 2 == 1) share = 1 - share;
  if (share > 0 && share < 1)
    share = asides && !asides->curve.empty() ? SharesOfCurve(asides->curve, share) : EasedShare(ease, share);
  Set(share);
  if (asides && IsRunning()) CallSafely(asides->onStep);
}

void Course::BackToStart() {
  if (hasStart) PutBack();
  way = 0;
}

// An endless tween is completed at the end of its present way or, if that leads back, of the next one.
void Course::Complete() {
  if (std::exchange(isCompleting, true)) return;  // called again by a callback of this tween
  if (!hasStart) ReckonTime();
  int last = ways > 0 ? ways - 1 : isThereAndBack ? way + way % 2 : way;
  Place(delay + double(frames) * (last + 1));
  End();
  isCompleting = false;
}

}  // namespace inside

// ---- Options and control

using inside::Course;

namespace {

// Sets an option that changes the duration, unless the tween is already part of a timeline, which reads the duration
// when the tween is added.
template <class F> Tween WithTime(const Tween& tween, F set) {
  auto course = Course::Of(tween);
  if (course && course->isPart) LogError("The duration of a tween can't be changed once it is part of a timeline");
  else if (course) set(*course);
  return tween;
}

template <class F> Tween With(const Tween& tween, F set) {
  if (auto course = Course::Of(tween)) set(*course);
  return tween;
}

}  // namespace

Tween Tween::Delay(Seconds time) const {
  return WithTime(*this, [=](Course& course) { course.delay = time > 0s ? inside::FramesOf(time) : 0; });
}

namespace {

Tween SetWays(const Tween& tween, int ways, bool isThereAndBack) {
  return WithTime(tween, [=](Course& course) {
    course.ways = ways;
    course.isThereAndBack = isThereAndBack;
  });
}

}  // namespace

Tween Tween::Repeat(int times) const { return SetWays(*this, std::max(1, times), false); }
Tween Tween::Repeat(Endless) const { return SetWays(*this, 0, false); }
Tween Tween::ThereAndBack(int ways) const { return SetWays(*this, std::max(1, ways), true); }
Tween Tween::ThereAndBack(Endless) const { return SetWays(*this, 0, true); }
Tween Tween::InRealTime() const {
  return With(*this, [](Course& course) {
    std::int64_t at = course.At();
    course.isInRealTime = true;
    course.GoFrom(at);
  });
}

Tween Tween::Eased(Ease ease) const {
  return With(*this, [=](Course& course) { course.ease = ease; });
}
Tween Tween::Eased(std::vector<Vec> curve) const {
  if (curve.size() < 2) LogError("An easing curve needs at least two points");
  else With(*this, [&](Course& course) { course.More().curve = std::move(curve); });
  return *this;
}

Tween Tween::OnStep(Callback<> callback) const {
  return With(*this, [&](Course& course) { course.More().onStep = std::move(callback); });
}
Tween Tween::OnEnd(Callback<> callback) const {
  return With(*this, [&](Course& course) { course.More().onEnd = std::move(callback); });
}

Tween Tween::OwnedBy(Node thing) const {
  return With(*this, [=](Course& course) {
    if (course.changed != Node()) LogError("Of is only for Change(...): this already changes " + course.changed.Name());
    else course.Tie(course.changed, thing);
  });
}
Tween Tween::EndWith(Node thing) const {
  return With(*this, [=](Course& course) { course.Tie(course.owner, thing); });
}

namespace {

std::shared_ptr<Course> Whole(const Tween& tween) {
  auto course = Course::Of(tween);
  if (!course || !course->isPart) return course;
  LogError("A tween in a timeline can only be stopped: control the timeline instead");
  return nullptr;
}

}  // namespace

void Tween::Complete() const {
  auto course = Whole(*this);
  if (course && course->IsRunning()) course->Complete();
}

void Tween::Pause() const {
  if (auto course = Whole(*this)) course->isPaused = true;
}

void Tween::PauseAt(Seconds time) const {
  Pause();
  if (auto course = Whole(*this)) course->Place(inside::FramesOf(time));
}

void Tween::Restart() const {
  auto course = Whole(*this);
  if (!course || !course->Revive()) return;
  course->BackToStart();
  course->isPaused = false;
  course->GoFrom(0);
}

void Tween::BackToStart() const {
  Restart();
  Pause();
}

std::vector<Tween> Tween::Changing(Node thing) {
  std::vector<Tween> found;
  for (auto& course : inside::courses)
    if (course->IsRunning() && !course->isPart && course->changed == thing) found.push_back(Tween(course));
  return found;
}

void Node::StopTweens() const {
  inside::StopThose(inside::Object::Must(*this), [this](const Course& course) { return course.changed == *this; });
}

}  // namespace engine
