#include "puzzles/fold/authoring.h"

namespace Fold {

std::optional<Vec> LineIntersectsSegment(Segment a, Segment b) {
  auto cross = [](Vec l, Vec r) { return l.x * r.y - l.y * r.x; };
  const Vec alongA = a.end - a.start, alongB = b.end - b.start, between = b.start - a.start;
  const float slant = cross(alongA, alongB);
  if (slant == 0) return {};
  const float u = cross(between, alongB) / slant, v = cross(between, alongA) / slant;
  if (u < 0 || u > 1 || v < 0 || v > 1) return {};
  return a.start + alongA * u;
}

Vec GetIntersectionWithRectangle(Segment inImage) {
  const Vec corners[] = {{0, 0}, {ImageWidth, 0}, {ImageWidth, ImageHeight}, {0, ImageHeight}};
  for (int i = 0; i < 4; i++)
    if (auto crossing = LineIntersectsSegment(inImage, {corners[i], corners[(i + 1) % 4]})) return *crossing;
  return {};
}

Segment MoveAlongNormalAndIntersect(Segment line, float distance) {
  if (line.start == line.end) engine::Log("A和B不能是同一点 (a line can't begin where it ends)");
  return {line.start + line.Left() * distance, line.end + line.Left() * distance};
}

std::pair<double, double> FoldPoint(double x, double y, double m, double c) {
  const double foot = ((y - c) * m + x) / (m * m + 1);
  return {2 * foot - x, 2 * (foot * m + c) - y};
}

}  // namespace Fold
