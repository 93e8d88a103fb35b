// Timelines: several tweens, pauses and calls, one after the other or at the same time.
#include <cmath>

#include "engine/inside.h"
#include "engine/log.h"
#include "engine/objects/object.h"
#include "engine/run/tween_process.h"

namespace engine {

namespace inside {

namespace {

struct Part {
  int frame = 0;                          // frame of the timeline in which the part begins
  std::shared_ptr<TweenProcess> process;  // null if the part is a call
  Callback<> call;
};

struct Line : TweenProcess {
  // Sorted by the frame in which they begin
  std::shared_ptr<std::vector<Part>> parts = std::make_shared<std::vector<Part>>();
  int lastBegin = 0;
  double at = -1;  // current frame of the timeline; -1: not even the parts that begin in frame 0 have begun

  void Add(Part);
  void Go(double to, bool isHeard);

  void Set(float progress) override;
  void PutBack() override { Go(-1, false); }
  void ChangeWay(int next) override;
  void WhenEnded() override;
  void WhenStopped() override;
  void WhenRevived() override;
};

void Line::Add(Part part) {
  lastBegin = part.frame;
  int end = part.frame + (part.process ? int(part.process->LastFrame()) : 0);
  frames = std::max(frames, end);
  // Go may be iterating over the old list, so a copy replaces it
  if (parts.use_count() > 1) parts = std::make_shared<std::vector<Part>>(*parts);
  auto later = std::ranges::upper_bound(*parts, part.frame, {}, &Part::frame);
  parts->insert(later, std::move(part));
}

// Moves the timeline forwards or backwards to a frame. Where parts change the same value, the later one is applied last
// on the way forwards, and the earlier one on the way back. Callbacks may add or stop parts meanwhile.
void Line::Go(double to, bool isHeard) {
  double was = std::exchange(at, to);
  bool isForward = to > was;
  const auto list = parts;
  for (size_t i = 0; i < list->size() && IsRunning(); i++) {
    const auto& [frame, process, call] = (*list)[isForward ? i : list->size() - 1 - i];
    double begin = frame, end = process ? begin + process->LastFrame() : begin;
    bool isPassed = isForward ? begin <= to && end > was : begin <= was && end > to;
    if (!process) {
      if (isHeard && (isForward ? was < begin && begin <= to : to <= begin && begin < was)) CallSafely(call);
      continue;
    }
    if (!isPassed || !process->IsRunning()) continue;
    if (isForward || process->hasStart) process->Place(std::min(to, end) - begin);
    if (isForward && isHeard && end <= to && process->options) CallSafely(process->options->onEnd);
  }
}

// Rounding errors must not delay a part by a frame, so nearly whole frames are rounded.
void Line::Set(float progress) {
  double to = progress * double(frames), whole = std::round(to);
  Go(std::abs(to - whole) < 0.001 ? whole : to, true);
}

void Line::ChangeWay(int next) {
  bool isForward = next > way;
  if (isThereAndBack) return Go((way % 2 == 0) == isForward ? frames : 0, true);
  Go(isForward ? frames : -1, isForward);
  Go(isForward ? -1 : frames, false);
}

void Line::WhenEnded() {
  const auto list = parts;
  for (const Part& part : *list)
    if (part.process) part.process->End();
  TweenProcess::WhenEnded();
}
void Line::WhenStopped() {
  TweenProcess::WhenStopped();
  const auto list = parts;
  for (const Part& part : *list)
    if (part.process) part.process->Stop();
}
void Line::WhenRevived() {
  const auto list = parts;
  for (const Part& part : *list)
    if (part.process) part.process->Revive();
}

}  // namespace

}  // namespace inside

using inside::TweenProcess, inside::Line;

namespace {

Tween BeginLine(const Component* owner) {
  auto line = std::make_shared<Line>();
  line->ease = Ease::Linear;
  line->More().isOwnerAlive = inside::IsAlive(owner);
  return line->Start({}, owner->object, {});
}

Line& LineOf(const Tween& timeline) { return static_cast<Line&>(*TweenProcess::Of(timeline)); }

}  // namespace

Timeline::Timeline(const Component* owner) : Tween(BeginLine(owner)) {}

Timeline& Timeline::Put(int frame, const Tween& tween) {
  auto process = TweenProcess::Of(tween);
  if (!process || !process->IsRunning()) return *this;  // the tween was stopped, or its node is destroyed
  if (process->isPart) return LogError("A tween can be part of one timeline only"), *this;
  if (process->ways == 0) {
    LogError("An endless tween can't be part of a timeline: it runs once");
    process->ways = process->isThereAndBack ? 2 : 1;
  }
  process->isPart = true;
  process->ReckonTime();
  LineOf(*this).Add({frame, process, {}});
  return *this;
}

Timeline& Timeline::Append(Tween tween) { return Put(LineOf(*this).frames, tween); }
Timeline& Timeline::Join(Tween tween) { return Put(LineOf(*this).lastBegin, tween); }
Timeline& Timeline::Insert(Seconds at, Tween tween) { return Put(at > 0s ? inside::FramesOf(at) : 0, tween); }
Timeline& Timeline::Wait(Seconds time) {
  LineOf(*this).frames += inside::FramesOf(time);
  return *this;
}
Timeline& Timeline::Call(Callback<> callback) {
  Line& line = LineOf(*this);
  line.Add({line.frames, nullptr, std::move(callback)});
  return *this;
}
Timeline& Timeline::CallAt(Seconds at, Callback<> callback) {
  LineOf(*this).Add({at > 0s ? inside::FramesOf(at) : 0, nullptr, std::move(callback)});
  return *this;
}

}  // namespace engine
