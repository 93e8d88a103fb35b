/*
 * Turns points into closed polygons whose sides are about facetSize long or shorter. Straight,
 * Soft and the spine of Stroke are built with Bend, which leaves out the end of each curve so that
 * consecutive calls join without duplicates; an open line must add its last point itself. Oval
 * places its corners directly.
 */
#include "outline.h"

#include <cmath>
#include <numbers>

namespace facets {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// A side may exceed facetSize by a tenth before it is split: a length of 17 gives one step, 18
// gives two. Equal points give none, so Bend adds nothing for them.
int StepsBetween(Vec from, Vec to) { return from == to ? 0 : int(std::ceil(Length(to - from) / facetSize / 1.1f)); }

// Appends the curve from b to c, without c. The points before and after, a and d, set its direction at both ends.
void Bend(Vec a, Vec b, Vec c, Vec d, Outline& curve) {
  auto heading = [&](Vec way) { return way * (Length(c - b) / std::max(Length(way), 0.01f)); };
  const Vec out = heading(c - a), in = heading(d - b);
  for (int step = 0, steps = StepsBetween(b, c); step < steps; step++) {
    const float t = float(step) / float(steps), left = 1 - t;
    curve.push_back(b + (c - b) * (t * t * (3 - 2 * t)) + out * (t * left * left) - in * (t * t * left));
  }
}

}  // namespace

Vec Turned(Vec point, float degrees) {
  const float sin = std::sin(degrees * pi / 180), cos = std::cos(degrees * pi / 180);
  return {point.x * cos - point.y * sin, point.x * sin + point.y * cos};
}

Vec NearestOnSegment(Vec from, Vec to, Vec point) {
  const Vec way = to - from;
  return from + way * std::clamp(Dot(point - from, way) / Dot(way, way), 0.f, 1.f);
}

Outline Straight(const Outline& corners) {
  Outline outline;
  for (size_t i = 0; i < corners.size(); i++) {
    const Vec from = corners[i], to = corners[(i + 1) % corners.size()];
    // With both ends doubled, the terms in Bend add up to t, so the points are evenly spaced on a
    // straight side.
    Bend(from, from, to, to, outline);
  }
  return outline;
}

Outline Soft(const Outline& points) {
  Outline outline;
  auto at = [&](size_t i) { return points[i % points.size()]; };
  // For a point given twice, one Bend is empty, and the curves beside it take their direction
  // there from their own side alone. That makes the corner sharp.
  for (size_t i = 0; i < points.size(); i++) Bend(at(i), at(i + 1), at(i + 2), at(i + 3), outline);
  return outline;
}

Outline Oval(Vec middle, Vec radii, float degrees) {
  const float around = pi * (radii.x + radii.y);
  // Radii of 50 and 50 give a length of 314 and 2 * (9 + 2) = 22 corners.
  const int corners = around < 20 ? 5 : 2 * std::max(4, int(around / facetSize / 2) + 2);
  Outline outline;
  for (int i = 0; i < corners; i++) {
    const Vec way = Turned({0, -1}, 360.f * float(i) / float(corners));
    outline.push_back(middle + Turned({way.x * radii.x, way.y * radii.y}, degrees));
  }
  return outline;
}

Outline Stroke(const std::vector<Vec>& points, float firstWidth, float lastWidth) {
  auto at = [](const std::vector<Vec>& line, int i) { return line[std::clamp(i, 0, int(line.size()) - 1)]; };
  std::vector<Vec> spine;
  for (int i = 0; i + 1 < std::ssize(points); i++)
    Bend(at(points, i - 1), points[i], points[i + 1], at(points, i + 2), spine);
  spine.push_back(points.back());

  Outline outline;
  for (int i = 0, last = int(spine.size()) - 1; i <= last; i++) {
    Vec ahead = at(spine, i + 1) - at(spine, i - 1);
    ahead = ahead * (std::lerp(firstWidth, lastWidth, float(i) / float(last)) / 2 / Length(ahead));
    const bool isCapped = Length(ahead) > 2;
    if (i == 0 && isCapped) outline.push_back(spine[i] - ahead * 0.8f);
    // One edge grows at the front and the other at the back, so together they form a single ring,
    // with the caps between them.
    outline.insert(outline.begin(), spine[i] + Turned(ahead, 90));
    outline.push_back(spine[i] + Turned(ahead, -90));
    if (i == last && isCapped) outline.push_back(spine[i] + ahead * 0.8f);
  }
  return outline;
}

}  // namespace facets
