/*
 * Finds the crossing of two segments with cross products, and shifts a segment sideways.
 */
#include "puzzles/fold/authoring.h"

namespace Fold {

std::optional<Vec> LineIntersectsSegment(Segment a, Segment b) {
  auto cross = [](Vec l, Vec r) { return l.x * r.y - l.y * r.x; };
  const Vec alongA = a.end - a.start, alongB = b.end - b.start, between = b.start - a.start;
  const float slant = cross(alongA, alongB);
  if (slant == 0) return {};
  // u and v tell how far along a and b the lines meet; from 0 to 1, ends included, is on the
  // segment.
  const float u = cross(between, alongB) / slant, v = cross(between, alongA) / slant;
  if (u < 0 || u > 1 || v < 0 || v > 1) return {};
  return a.start + alongA * u;
}

Segment MoveAlongNormalAndIntersect(Segment line, float distance) {
  if (line.start == line.end) engine::Log("A和B不能是同一点 (a line can't begin where it ends)");
  return {line.start + line.Left() * distance, line.end + line.Left() * distance};
}

}  // namespace Fold
