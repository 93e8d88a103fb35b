#include "engine/touch/outline.h"

#include <cmath>

#include "engine/geometry.h"

namespace engine::inside {

namespace {

float CrossFlat(Vec a, Vec b) { return a.x * b.y - a.y * b.x; }

// Calls f for each edge, including the one from the last corner to the first, until f returns true.
template <class F> bool AnyEdge(const std::vector<Vec>& corners, F f) {
  Vec from = corners.empty() ? Vec() : corners.back();
  for (Vec to : corners) {
    if (f(from, to)) return true;
    from = to;
  }
  return false;
}

bool IsWithin(const std::vector<Vec>& corners, Vec point) {
  bool isWithin = false;
  AnyEdge(corners, [&](Vec a, Vec b) {
    if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x))
      isWithin = !isWithin;
    return false;
  });
  return isWithin;
}

float Distance(Vec point, Vec a, Vec b) {
  const Vec way = NearestOnSegment(a, b, point) - point;
  return std::hypot(way.x, way.y);
}

bool DoCross(Vec a, Vec b, Vec c, Vec d) {
  if (std::max(a.x, b.x) < std::min(c.x, d.x) || std::max(c.x, d.x) < std::min(a.x, b.x)) return false;
  if (std::max(a.y, b.y) < std::min(c.y, d.y) || std::max(c.y, d.y) < std::min(a.y, b.y)) return false;
  return CrossFlat(b - a, c - a) * CrossFlat(b - a, d - a) <= 0 &&
         CrossFlat(d - c, a - c) * CrossFlat(d - c, b - c) <= 0;
}

}  // namespace

Rect BoundsOf(const Outline& shape, float beyond) {
  if (shape.corners.empty()) return {};
  Vec least = shape.corners[0], most = least;
  for (Vec corner : shape.corners) {
    least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
    most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
  }
  float r = shape.radius + beyond;
  return {least.x - r, least.y - r, most.x - least.x + 2 * r, most.y - least.y + 2 * r};
}

bool Contains(const Outline& shape, Vec point, float beyond) {
  float reach = shape.radius + beyond;
  return IsWithin(shape.corners, point) ||
         (reach > 0 && AnyEdge(shape.corners, [&](Vec a, Vec b) { return Distance(point, a, b) <= reach; }));
}

bool Touch(const Outline& one, const Outline& other) {
  if (one.corners.empty() || other.corners.empty()) return false;
  if (IsWithin(one.corners, other.corners[0]) || IsWithin(other.corners, one.corners[0])) return true;
  float reach = one.radius + other.radius;
  const Rect near = BoundsOf(other, one.radius);
  return AnyEdge(one.corners, [&](Vec a, Vec b) {
    if (std::max(a.x, b.x) < near.x || std::min(a.x, b.x) > near.x + near.width) return false;
    if (std::max(a.y, b.y) < near.y || std::min(a.y, b.y) > near.y + near.height) return false;
    return AnyEdge(other.corners, [&](Vec c, Vec d) {
      if (DoCross(a, b, c, d)) return true;
      if (reach <= 0) return false;
      return std::min({Distance(a, c, d), Distance(b, c, d), Distance(c, a, b), Distance(d, a, b)}) <= reach;
    });
  });
}

// Treats the ball as a point, and enlarges the shape by the ball's radius: edges move outwards, and corners become
// round.
std::optional<Meeting> Meet(const Outline& shape, Vec from, Vec way, float radius) {
  float length = Length(way), reach = shape.radius + radius;
  if (length == 0 || shape.corners.empty()) return {};
  if (Contains(shape, from, radius)) return Meeting{0, way * (-1 / length)};

  std::optional<Meeting> first;
  auto meet = [&](float fraction, Vec normal) {
    if (fraction >= 0 && fraction <= (first ? first->fraction : 1)) first = {fraction, normal};
  };
  AnyEdge(shape.corners, [&](Vec a, Vec b) {
    Vec edge = b - a;
    if (float width = Length(edge); width > 0) {
      Vec normal = Vec{edge.y, -edge.x} / width;
      float speed = Dot(way, normal);
      if (speed > 0) normal = -normal, speed = -speed;
      float fraction = speed == 0 ? -1 : (Dot(a - from, normal) + reach) / speed;
      float place = Dot(from + way * fraction - a, edge);
      if (place >= 0 && place <= width * width) meet(fraction, normal);
    }
    if (reach > 0) {
      Vec away = from - b;
      float approach = -Dot(away, way) / length, beside = Dot(away, away) - approach * approach;
      if (beside > reach * reach) return false;
      float fraction = (approach - std::sqrt(reach * reach - beside)) / length;
      meet(fraction, (from + way * fraction - b) / reach);
    }
    return false;
  });
  return first;
}

}  // namespace engine::inside
