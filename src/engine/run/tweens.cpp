/*
 * Runs the tweens: once per frame, StepTweens goes through a shared list and lets each one that is
 * due turn its elapsed frames into a way and a progress, which Show eases and passes to Set. Start
 * and Revive enter a tween in the list. Ending or stopping just marks the list, and the removal
 * waits until the loop is over, so indices stay valid while callbacks run. Parts of a timeline are
 * in the list too, but are skipped there and driven through Place. The options at the end alter
 * the process behind a Tween handle.
 */
#include "engine/run/tweens.h"

#include <cmath>

#include "engine/inside.h"
#include "engine/objects/component_state.h"
#include "engine/run/clock.h"
#include "engine/run/tween_process.h"

namespace engine {

namespace inside {

namespace {

// In the order in which they began: if several change the same value, the latest one wins
std::vector<std::shared_ptr<TweenProcess>> processes;
bool hasLeft = false;  // at least one tween has ended, and must be removed from the list
// The game frame seen by the previous StepTweens; if it hasn't changed, just the tweens in real
// time proceed.
std::int64_t lastGameFrame = 0;

// An empty Node was never set, which is allowed; one that is set but tests false has lost its
// object.
bool IsGone(const Node& node) { return node != Node() && !node; }

// Object::tweens counts the running tweens tied to the object, so the search ends as soon as none
// is left.
template <class F> void StopThose(const Object& object, F isMeant) {
  for (size_t i = 0; i < processes.size() && object.tweens > 0; i++)
    if (processes[i]->IsRunning() && isMeant(*processes[i])) processes[i]->Stop();
}

}  // namespace

void StepTweens() {
  bool isGameRunning = clock.gameFrame != std::exchange(lastGameFrame, clock.gameFrame);
  for (size_t i = 0, count = processes.size(); i < count; i++) {  // tweens that begin now wait for the next frame
    TweenProcess& process = *processes[i];
    if (!process.IsRunning() || process.isPart || process.isPaused) continue;
    if (!isGameRunning && !process.isInRealTime) continue;
    AtWork atWork(Object::Of(process.owner));
    process.Step();
  }
  if (!std::exchange(hasLeft, false)) return;
  // Also updates isListed, by which Enter knows whether to add a tween. One that was revived
  // before this point keeps its old place and isn't listed twice.
  std::erase_if(processes, [](auto& process) { return !(process->isListed = process->IsRunning()); });
}

void StopTweens(Object& object) {
  StopThose(object, [&](const TweenProcess& process) {
    return Object::Of(process.changed) == &object || Object::Of(process.owner) == &object;
  });
}

void CallSafely(const Callback<>& callback) {
  if (callback) Guard([&] { callback(); });
}

// ---- Beginning and end

std::shared_ptr<TweenProcess> TweenProcess::Of(const Tween& tween) {
  return std::static_pointer_cast<TweenProcess>(Process::Of(tween));
}

Tween TweenProcess::Start(Node what, Node whose, Seconds time) {
  changed = what;
  owner = whose;
  // Without a duration, the tween still waits for its first step, which shows the target and ends
  // it.
  frames = time > 0s ? FramesOf(time) : 0;
  isInRealTime = Object::Must(what == Node() ? whose : what).isOnScreen;
  Enter();
  return Tween(shared_from_this());
}

// Must be called in pairs, with the same nodes both times. A tween whose two nodes are the same
// counts twice.
void TweenProcess::Count(int by) {
  if (Object* object = Object::Of(changed)) object->tweens += by;
  if (Object* object = Object::Of(owner)) object->tweens += by;
}

void TweenProcess::Enter() {
  Count(1);
  GoFrom(0);
  if (!std::exchange(isListed, true)) processes.push_back(std::static_pointer_cast<TweenProcess>(shared_from_this()));
}

void TweenProcess::Leave() {
  Count(-1);
  hasLeft = true;
}

void TweenProcess::WhenEnded() {
  Leave();
  // The timeline calls onEnd for its parts itself, when it passes their end.
  if (options && !isPart) CallSafely(options->onEnd);
}

bool TweenProcess::Revive() {
  if (IsRunning()) return true;
  if (IsGone(changed) || IsGone(owner)) return false;
  // Must precede WhenRevived and the next step, which skips tweens that aren't running.
  state = State::Running;
  Enter();
  WhenRevived();
  return true;
}

// Moves the count from the old node to the new one; otherwise Leave would later subtract from a
// node that was never counted.
void TweenProcess::Tie(Node& tie, Node node) {
  Object::Must(node);
  if (IsRunning()) Count(-1);
  tie = node;
  if (IsRunning()) Count(1);
}

// ---- Time

std::int64_t TweenProcess::Now() const { return isInRealTime ? clock.realFrame : clock.gameFrame; }
std::int64_t TweenProcess::At() const { return Now() - firstFrame; }
// Shifts the beginning so that At() returns `at` from now on.
void TweenProcess::GoFrom(std::int64_t at) { firstFrame = Now() - at; }
// A delay of 10 and 3 ways of 30 frames give 100.
double TweenProcess::LastFrame() const { return delay + double(frames) * std::max(ways, 1); }

// Runs for each tween in each frame, so it must be fast: it calculates with whole frames.
void TweenProcess::Step() {
  int since = int(At()) - delay, passed = 0;
  // HasBegun comes before `frames` is used, because reading the start may calculate the duration
  // from a speed.
  if (since < 0 || !HasBegun()) return;
  bool isOver = ways > 0 && since >= frames * ways;
  if (isOver) passed = ways - 1;
  else if (since > frames && frames > 0) passed = (since - 1) / frames;  // the last frame of a way still belongs to it
  // With 30 frames per way, frame 45 is way 1 at 0.5, while frame 30 is still way 0, at 1.
  Show(passed, isOver || frames == 0 ? 1 : float(since - passed * frames) / float(frames));
  // A callback in Show may have restarted the tween; its time then lies before `since`, and it
  // must not be ended.
  bool hasBegunAgain = At() - delay < since;
  if (isOver && IsRunning() && !hasBegunAgain) End();
}

// Unlike Step, this accepts fractions and going backwards, and it doesn't end the tween.
void TweenProcess::Place(double at) {
  double since = at - delay;
  if (since < 0) {
    if (hasStart) PutBack();
    way = 0;
    return;
  }
  if (!HasBegun()) return;
  double run = frames > 0 ? since / frames : std::max(ways, 1);
  // Rounding up and subtracting 1 keeps a whole number in the way it completes: 2.0 is way 1 at
  // progress 1, and 2.25 is way 2 at 0.25.
  int passed = std::max(0, int(std::ceil(run)) - 1);
  if (ways > 0) passed = std::min(passed, ways - 1);
  Show(passed, std::min(1.0f, float(run - passed)));
}

bool TweenProcess::HasBegun() {
  if (options && options->isOwnerAlive && !options->isOwnerAlive()) Stop();
  if (hasStart || !IsRunning()) return IsRunning();
  hasStart = true;
  ReadStart();
  return IsRunning();
}

void TweenProcess::Show(int passed, float progress) {
  if (passed != way) {
    // Called while `way` still has its old value, which a timeline compares with the new one.
    ChangeWay(passed);
    way = passed;
  }
  // Mirrored before easing, so the way back retraces the way there.
  if (isThereAndBack && way % 2 == 1) progress = 1 - progress;
  // The ends bypass the easing, so they are reached exactly. A custom curve takes precedence over
  // `ease`.
  if (progress > 0 && progress < 1)
    progress =
        options && !options->curve.empty() ? ProgressOnCurve(options->curve, progress) : EasedProgress(ease, progress);
  Set(progress);
  if (options && IsRunning()) CallSafely(options->onStep);
}

void TweenProcess::BackToStart() {
  if (hasStart) PutBack();
  way = 0;
}

// An endless tween is completed at the end of its present way or, if that leads back, of the next one.
void TweenProcess::Complete() {
  if (std::exchange(isCompleting, true)) return;  // called again by a callback of this tween
  // A tween with a speed has a provisional duration until it begins, but the frame passed to Place
  // depends on the real one.
  if (!hasStart) ReckonTime();
  // For an endless there-and-back tween, way 2 leads to the target and is the last, while way 3
  // leads back, so way 4 is.
  int last = ways > 0 ? ways - 1 : isThereAndBack ? way + way % 2 : way;
  Place(delay + double(frames) * (last + 1));
  End();
  isCompleting = false;
}

}  // namespace inside

// ---- Options and control

using inside::TweenProcess;

namespace {

// Sets an option that changes the duration, unless the tween is already part of a timeline, which reads the duration
// when the tween is added.
template <class F> Tween WithTime(const Tween& tween, F set) {
  auto process = TweenProcess::Of(tween);
  if (process && process->isPart) LogError("The duration of a tween can't be changed once it is part of a timeline");
  else if (process) set(*process);
  return tween;
}

template <class F> Tween With(const Tween& tween, F set) {
  if (auto process = TweenProcess::Of(tween)) set(*process);
  return tween;
}

}  // namespace

Tween Tween::Delay(Seconds time) const {
  return WithTime(*this, [=](TweenProcess& process) { process.delay = time > 0s ? inside::FramesOf(time) : 0; });
}

namespace {

Tween SetWays(const Tween& tween, int ways, bool isThereAndBack) {
  return WithTime(tween, [=](TweenProcess& process) {
    process.ways = ways;
    process.isThereAndBack = isThereAndBack;
  });
}

}  // namespace

// At least 1, because 0 stands for endless.
Tween Tween::Repeat(int times) const { return SetWays(*this, std::max(1, times), false); }
Tween Tween::Repeat(Endless) const { return SetWays(*this, 0, false); }
// Counts single ways: 2 goes there and back once.
Tween Tween::ThereAndBack(int ways) const { return SetWays(*this, std::max(1, ways), true); }
Tween Tween::ThereAndBack(Endless) const { return SetWays(*this, 0, true); }
Tween Tween::InRealTime() const {
  return With(*this, [](TweenProcess& process) {
    // Read before the clock is switched, as the two clocks may differ; GoFrom then restores the
    // elapsed frames.
    std::int64_t at = process.At();
    process.isInRealTime = true;
    process.GoFrom(at);
  });
}

Tween Tween::Eased(Ease ease) const {
  return With(*this, [=](TweenProcess& process) { process.ease = ease; });
}
Tween Tween::Eased(std::vector<Vec> curve) const {
  if (curve.size() < 2) LogError("An easing curve needs at least two points");
  else With(*this, [&](TweenProcess& process) { process.More().curve = std::move(curve); });
  return *this;
}

Tween Tween::OnStep(Callback<> callback) const {
  return With(*this, [&](TweenProcess& process) { process.More().onStep = std::move(callback); });
}
Tween Tween::OnEnd(Callback<> callback) const {
  return With(*this, [&](TweenProcess& process) { process.More().onEnd = std::move(callback); });
}

Tween Tween::OwnedBy(Node node) const {
  return With(*this, [=](TweenProcess& process) {
    if (process.changed != Node())
      LogError("OwnedBy only works with Change(...): this tween already changes " + process.changed.Name());
    else process.Tie(process.changed, node);
  });
}
Tween Tween::EndWith(Node node) const {
  // StopTweens(Object&) looks at the owner as well, so the tween stops with this node even though
  // it doesn't change it.
  return With(*this, [=](TweenProcess& process) { process.Tie(process.owner, node); });
}

namespace {

// Null for an empty tween and for a part of a timeline; the latter is also reported.
std::shared_ptr<TweenProcess> Whole(const Tween& tween) {
  auto process = TweenProcess::Of(tween);
  if (!process || !process->isPart) return process;
  LogError("A tween in a timeline can only be stopped: control the timeline instead");
  return nullptr;
}

}  // namespace

void Tween::Complete() const {
  auto process = Whole(*this);
  if (process && process->IsRunning()) process->Complete();
}

void Tween::Pause() const {
  if (auto process = Whole(*this)) process->isPaused = true;
}

void Tween::PauseAt(Seconds time) const {
  Pause();
  // The time counts from the beginning of the tween, so it includes the delay.
  if (auto process = Whole(*this)) process->Place(inside::FramesOf(time));
}

void Tween::Restart() const {
  auto process = Whole(*this);
  if (!process || !process->Revive()) return;
  // Puts the start value back without reading it again, so a relative move doesn't add up over
  // several restarts.
  process->BackToStart();
  process->isPaused = false;
  // Revive resets the time just for a tween that had ended; one still running needs this. The
  // delay runs again too.
  process->GoFrom(0);
}

void Tween::BackToStart() const {
  Restart();
  Pause();
}

// Leaves out parts of timelines, which can't be controlled singly.
std::vector<Tween> Tween::Changing(Node node) {
  std::vector<Tween> found;
  for (auto& process : inside::processes)
    if (process->IsRunning() && !process->isPart && process->changed == node) found.push_back(Tween(process));
  return found;
}

// Stops tweens that change this node, including parts of timelines, but not those that merely have
// it as their owner.
void Node::StopTweens() const {
  inside::StopThose(inside::Object::Must(*this),
                    [this](const TweenProcess& process) { return process.changed == *this; });
}

}  // namespace engine
