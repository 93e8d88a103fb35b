// Tweens of a node's position, angles, scale and alpha.
#include <cmath>
#include <tuple>

#include "engine/camera.h"
#include "engine/geometry.h"
#include "engine/objects/object.h"
#include "engine/run/tween_process.h"

namespace engine {

namespace inside {

namespace {

// Position and Angles are world values, while the Local kinds are relative to the parent. Whatever
// the kind, the value travels as a Vec; alpha uses just its x.
enum class What : std::uint8_t { Position, LocalPosition, Angles, LocalAngles, Scale, Alpha };

struct Which {
  bool x = false, y = false, z = false;
};

// Copies the chosen axes and leaves the others alone, so one tween can move a node's x while
// another moves its y.
void Take(Vec& to, Vec from, Which axes) {
  if (axes.x) to.x = from.x;
  if (axes.y) to.y = from.y;
  if (axes.z) to.z = from.z;
}

// A path through several points, at a constant speed.
struct Path {
  // An axis without a value is filled in by Lay from the straight line between start and target.
  std::vector<Axes> through;
  bool isCurved = false;
  std::vector<Vec> points;
  std::vector<float> lengths;  // length of the path from the start to each of the points

  // Must run before At, which reads the points and lengths calculated here. It may run again with
  // other ends, since it rebuilds both lists.
  void Lay(Vec from, Vec to);
  Vec At(float progress) const;
};

struct Move : TweenProcess {
  What what{};
  Which axes, given;  // the axes that the tween changes, and those whose start value was set by From
  bool isRelative = false, isFullTurn = false, isStraightTurn = false;
  float speed = 0;
  // Until the tween begins, `from` holds what From was given and `to` the requested target or
  // offset. ReadStart then replaces both with the absolute end values, which a restart reuses.
  Vec from, to;
  std::unique_ptr<Path> path;

  bool Turns() const { return what == What::Angles || what == What::LocalAngles; }
  Vec Present() const;
  void Write(Vec) const;
  std::pair<Vec, Vec> Ends() const;  // start and target value, calculated from the node's present state
  void ReadStart() override;
  void ReckonTime() override;
  void Set(float progress) override;
};

Vec Move::Present() const {
  Object& object = *Object::Of(changed);
  switch (what) {
    case What::Position: return object.World().origin;
    case What::LocalPosition: return object.position;
    case What::Angles: return object.WorldAngles();
    case What::LocalAngles: return object.angles;
    case What::Scale: return object.scale;
    case What::Alpha: return {object.alpha, 0};
  }
  return {};
}

bool IsTranslation(Object* parent) { return !parent || parent->World().IsTranslation(); }

void Move::Write(Vec value) const {
  Object& object = *Object::Of(changed);
  switch (what) {
    case What::Position: {
      if (IsTranslation(object.parent)) {
        // Without rotation or scale in the parent, each axis can be set on its own: with the
        // parent at x = 10, a world x of 15 becomes a local x of 5.
        Take(object.position, object.parent ? value - object.parent->World().origin : value, axes);
        break;
      }
      // Under any other parent, one world axis can depend on several local ones, so the whole
      // world position is set, with the present values for axes that the tween doesn't change.
      Vec position = object.World().origin;
      Take(position, value, axes);
      return object.SetWorldPosition(position);
    }
    case What::Angles: {
      if (IsTranslation(object.parent) || object.parent->WorldAngles() == Vec()) {
        Take(object.angles, value, axes);
        break;
      }
      // The parent is rotated, so all three angles depend on each other. Angles that this tween doesn't change are kept
      // as they were at its start.
      Vec angles = hasStart ? from : object.WorldAngles();
      Take(angles, value, axes);
      return object.SetWorldAngles(angles);
    }
    case What::LocalPosition: Take(object.position, value, axes); break;
    case What::LocalAngles: Take(object.angles, value, axes); break;
    case What::Scale: Take(object.scale, value, axes); break;
    // Alpha doesn't affect the node's placement, so Moved is skipped.
    case What::Alpha: object.alpha = value.x; return;
  }
  object.Moved();
}

// Shifts an angle by whole turns until it is at most 180 degrees from `to`. For 350 and a target
// of 10, the remainder of 340 is -20, which gives -10: a turn of 20 degrees instead of 340.
float Nearest(float angle, float to) { return to + std::remainder(angle - to, 360.0f); }

std::pair<Vec, Vec> Move::Ends() const {
  Vec start = Present();
  if (Turns() && isFullTurn) start = {Within360(start.x), Within360(start.y), Within360(start.z)};
  // A start value set by From takes precedence over the node's present one, and a relative target
  // is counted from it.
  Take(start, from, given);
  // Axes without a target end where they start, so they add nothing to the distance that
  // ReckonTime measures.
  Vec end = start;
  if (isRelative) end = start + to;
  else Take(end, to, axes);
  // The start is shifted rather than the end, so the node finishes with exactly the requested
  // angles. Relative turns are left out because an offset of 720 has to remain two turns.
  if (Turns() && !isRelative && !isFullTurn)
    start = {Nearest(start.x, end.x), Nearest(start.y, end.y), Nearest(start.z, end.z)};
  return {start, end};
}

void Move::ReadStart() {
  // For a part, Timeline::Put has already done this, and the timeline's length was calculated from
  // the result.
  if (!isPart) ReckonTime();
  std::tie(from, to) = Ends();
  // A blend between two orientations can alter all three angles on its way, even if the target
  // names just one.
  if (isStraightTurn) axes = {true, true, true};
  if (path) path->Lay(from, to);
}

// Turns distance into duration: 300 units at a speed of 100 take 3 seconds. With a path, the
// distance is measured along it, so it has to be laid first.
void Move::ReckonTime() {
  if (speed <= 0) return;
  auto [start, end] = Ends();
  if (path) path->Lay(start, end);
  frames = FramesOf(Seconds((path ? path->lengths.back() : Length(end - start)) / speed));
}

void Move::Set(float progress) {
  // Writes the target itself, because interpolating could miss it by a rounding error.
  if (progress == 1) Write(to);
  else if (path) Write(path->At(progress));
  else if (isStraightTurn) Write(BlendAngles(from, to, progress));
  else Write(from + (to - from) * progress);
}

// ---- Paths

constexpr int samples = 10;  // straight pieces that approximate the curve between two points

// A Catmull-Rom curve: it is at `a` for t = 0 and at `b` for t = 1. Its direction at `a` follows
// from the points on either side, so consecutive pieces join without a kink.
Vec OnCurve(Vec before, Vec a, Vec b, Vec after, float t) {
  Vec bend = before * 2 - a * 5 + b * 4 - after, twist = (a - b) * 3 + after - before;
  return a + ((b - before) * t + bend * (t * t) + twist * (t * t * t)) * 0.5f;
}

void Path::Lay(Vec from, Vec to) {
  std::vector<Vec> corners{from};
  for (size_t i = 0; i < through.size(); i++) {
    // The default for missing axes, spread evenly: a single point between x = 0 and x = 10 gets x
    // = 5.
    Vec point = from + (to - from) * (float(i + 1) / float(through.size() + 1));
    corners.push_back({through[i].x.value_or(point.x), through[i].y.value_or(point.y), through[i].z.value_or(point.z)});
  }
  corners.push_back(to);
  points = {from};
  for (size_t i = 1; i < corners.size(); i++) {
    Vec a = corners[i - 1], b = corners[i];
    // The first and last corners lack a neighbour, so one is made up by extending the line: for a
    // = 0 and b = 4, `before` is -4.
    Vec before = i > 1 ? corners[i - 2] : a * 2 - b, after = i + 1 < corners.size() ? corners[i + 1] : b * 2 - a;
    // Adds the 9 points inside the piece; `b` itself is added below. A straight path consists of
    // its corners alone.
    for (int s = 1; isCurved && s < samples; s++) points.push_back(OnCurve(before, a, b, after, float(s) / samples));
    points.push_back(b);
  }
  lengths = {0};
  for (size_t i = 1; i < points.size(); i++) lengths.push_back(lengths.back() + Length(points[i] - points[i - 1]));
}

Vec Path::At(float progress) const {
  float gone = progress * lengths.back();
  // Finds the first point beyond the distance covered. With lengths 0, 30 and 100, progress 0.5
  // means 50, so `next` is 2 and the result lies 20/70 of the way along the second piece.
  size_t next = std::ranges::upper_bound(lengths, gone) - lengths.begin();
  // Keeps a valid piece at progress 1 and when an ease overshoots; the first or last piece is then
  // extended in a straight line.
  next = std::clamp<size_t>(next, 1, points.size() - 1);
  float piece = lengths[next] - lengths[next - 1];
  // A piece between two equal points has no length to divide by, so its end is used.
  return points[next - 1] + (points[next] - points[next - 1]) * (piece > 0 ? (gone - lengths[next - 1]) / piece : 1);
}

Tween BeginMove(Node node, What what, Axes to, Seconds time, Ease ease) {
  if (!to.x && !to.y && !to.z) LogError("The target has neither x, y nor z");
  auto move = std::make_shared<Move>();
  move->what = what;
  move->ease = ease;
  move->axes = {to.x.has_value(), to.y.has_value(), to.z.has_value()};
  // The zeros for missing axes are harmless: Take skips them for an absolute target, and they add
  // nothing to a relative one.
  move->to = {to.x.value_or(0), to.y.value_or(0), to.z.value_or(0)};
  return move->Start(node, {}, time);
}

// Applies an option to a tween from this file. An empty tween is passed over silently, any other
// kind is reported, and the same tween is returned for chaining.
template <class F> Tween WithMove(const Tween& tween, F set) {
  auto process = TweenProcess::Of(tween);
  if (auto* move = dynamic_cast<Move*>(process.get())) set(*move);
  else if (process) LogError("Only tweens of a position, angles, scale or alpha can do this");
  return tween;
}

}  // namespace

}  // namespace inside

// ---- Functions of Node

using inside::What, inside::Move;

Tween Node::MoveTo(Axes to, Seconds time, Ease ease) const {
  return inside::BeginMove(*this, What::Position, to, time, ease);
}
Tween Node::LocalMoveTo(Axes to, Seconds time, Ease ease) const {
  return inside::BeginMove(*this, What::LocalPosition, to, time, ease);
}
Tween Node::RotateTo(Axes to, Seconds time, Ease ease) const {
  return inside::BeginMove(*this, What::Angles, to, time, ease);
}
Tween Node::LocalRotateTo(Axes to, Seconds time, Ease ease) const {
  return inside::BeginMove(*this, What::LocalAngles, to, time, ease);
}
Tween Node::ScaleTo(Axes to, Seconds time, Ease ease) const {
  return inside::BeginMove(*this, What::Scale, to, time, ease);
}
Tween Node::ScaleTo(float to, Seconds time, Ease ease) const { return ScaleTo({to, to, to}, time, ease); }
Tween Node::FadeTo(float alpha, Seconds time, Ease ease) const {
  return inside::BeginMove(*this, What::Alpha, {.x = alpha}, time, ease);
}

// ---- Options of these tweens

Tween Tween::From(Axes start) const {
  return inside::WithMove(*this, [=](Move& move) {
    move.given = {start.x.has_value(), start.y.has_value(), start.z.has_value()};
    inside::Take(move.from, {start.x.value_or(0), start.y.value_or(0), start.z.value_or(0)}, move.given);
    // Write obeys `axes`, so these are swapped for a moment to put the given start value on the
    // node at once, even if a delay is still to come.
    inside::Which axes = std::exchange(move.axes, move.given);
    move.Write(move.from);
    move.axes = axes;
  });
}
Tween Tween::From(float start) const {
  return inside::WithMove(*this, [=, this](Move& move) {
    // Spreads the number over the axes that the tween changes: all three after ScaleTo(2), just x
    // after FadeTo.
    Axes axes;
    if (move.axes.x) axes.x = start;
    if (move.axes.y) axes.y = start;
    if (move.axes.z) axes.z = start;
    From(axes);
  });
}
Tween Tween::Relative() const {
  return inside::WithMove(*this, [](Move& move) { move.isRelative = true; });
}
Tween Tween::FullTurn() const {
  return inside::WithMove(*this, [](Move& move) { move.isFullTurn = true; });
}
Tween Tween::ShortestTurn() const {
  return inside::WithMove(*this, [](Move& move) { move.isStraightTurn = true; });
}

namespace {

Tween Through(const Tween& tween, std::vector<Axes>& points, bool isCurved) {
  return inside::WithMove(tween, [&](Move& move) {
    // The path isn't laid yet, because its ends are unknown until the start value is read.
    move.path = std::make_unique<inside::Path>();
    move.path->through = std::move(points);
    move.path->isCurved = isCurved;
  });
}

}  // namespace

Tween Tween::CurvedThrough(std::vector<Axes> points) const { return Through(*this, points, true); }
Tween Tween::StraightThrough(std::vector<Axes> points) const { return Through(*this, points, false); }

Tween Tween::AtSpeed(float unitsPerSecond) const {
  return inside::WithMove(*this, [=](Move& move) {
    // Written as a negation so that NaN is rejected too.
    if (!(unitsPerSecond > 0)) return LogError("A speed must be above 0");
    move.speed = unitsPerSecond;
    move.frames = 1;  // provisional: the duration is calculated when the tween begins and the distance is known
  });
}

}  // namespace engine
