#include "forms.h"

namespace toys {
namespace {

constexpr int stepsOfCurve = 8;
constexpr float tiny = 1e-6f;  // avoids divisions by 0

std::vector<vec4> CornersOf(const Bounds& box) {
  std::vector<vec4> corners;
  ForEachCell(ivec3(2), 1, [&](ivec3 corner) { corners.emplace_back(mix(box.low, box.high, vec3(corner)), 0); });
  return corners;
}
std::vector<vec4> CornersOf(vec3 size) { return CornersOf(Bounds{-size, size}); }

float FromAxis(vec3 point) { return length(vec2(point.x, point.z)); }

// The distance from a rounded corner where up to three walls meet at right angles; `outside` is the distance from each
// wall.
float FromCorner(vec3 outside, float round) {
  outside += round;
  return length(max(outside, 0.f)) + std::min(Largest(outside), 0.f) - round;
}

float FromOutline(const std::vector<vec2>& outline, vec2 point) {
  float leastSquared = faraway;
  bool isInside = false;
  vec2 from = outline.back();
  for (vec2 to : outline) {
    const vec2 edge = to - from, way = point - from;
    const vec2 off = way - edge * glm::clamp(dot(way, edge) / (dot(edge, edge) + tiny), 0.f, 1.f);
    leastSquared = std::min(leastSquared, dot(off, off));
    if ((from.y > point.y) != (to.y > point.y) && way.x < edge.x * way.y / edge.y) isInside = !isInside;
    from = to;
  }
  return (isInside ? -1 : 1) * std::sqrt(leastSquared);
}

// The distance from a cone with round ends, which are the spheres `from` and `to`.
float FromCone(vec4 from, vec4 to, vec3 point) {
  const vec3 axis = vec3(to - from), way = point - vec3(from);
  const float span = length(axis) + tiny, along = dot(way, axis) / span, growth = to.w - from.w;
  const float aside = std::sqrt(std::max(dot(way, way) - along * along, 0.f));
  const float lean = growth / std::sqrt(std::max(span * span - growth * growth, tiny));
  const vec4 nearest = mix(from, to, glm::clamp((along + aside * lean) / span, 0.f, 1.f));
  return distance(point, vec3(nearest)) - nearest.w;
}

// Replaces each corner by a curve that begins `round` before it, or halfway along an edge that is too short.
std::vector<vec2> Rounded(const std::vector<vec2>& corners, float round) {
  std::vector<vec2> outline;
  for (size_t i = 0, count = corners.size(); i < count; i++) {
    const vec2 corner = corners[i];
    auto towards = [&](vec2 next) {
      return mix(corner, next, std::min(0.5f, round / (distance(corner, next) + tiny)));
    };
    const vec2 from = towards(corners[(i + count - 1) % count]), to = towards(corners[(i + 1) % count]);
    for (int step = 0; step <= stepsOfCurve; step++) {
      const float t = float(step) / stepsOfCurve;
      outline.push_back(mix(mix(from, corner, t), mix(corner, to, t), t));
    }
  }
  return outline;
}

Bounds Thickened(const std::vector<vec2>& outline, float thickness) {
  Bounds box;
  for (vec2 point : outline) box.Add({point, thickness}), box.Add({point, -thickness});
  return box;
}

// A Catmull-Rom spline through the points, straight at both ends.
std::vector<vec4> CurveThrough(const std::vector<vec4>& points) {
  if (points.size() < 3) return points;
  std::vector<vec4> curve;
  for (size_t i = 0; i + 1 < points.size(); i++) {
    const vec4 b = points[i], c = points[i + 1];
    const vec4 a = i > 0 ? points[i - 1] : 2.f * b - c, d = i + 2 < points.size() ? points[i + 2] : 2.f * c - b;
    for (int step = 0; step < stepsOfCurve; step++) {
      const float t = float(step) / stepsOfCurve;
      curve.push_back(b + 0.5f * t * (c - a + t * (2.f * a - 5.f * b + 4.f * c - d + t * (3.f * (b - c) + d - a))));
    }
  }
  curve.push_back(points.back());
  return curve;
}

}  // namespace

// The distance is exact for spheres. For ellipsoids it is only correct near the surface.
Form Ball(vec3 size) {
  auto distance = [size](vec3 point) {
    const vec3 unit = (point + 10 * tiny) / size;
    return length(unit) * (length(unit) - 1) / length(unit / size);
  };
  return {distance, CornersOf(size)};
}

Form Box(vec3 size, float round) {
  round = std::min(round, Smallest(size));
  return {[=](vec3 point) { return FromCorner(abs(point) - size, round); }, CornersOf(size)};
}

Form Disc(float radius, float height, float round) {
  round = std::min({round, radius, height});
  return {
      [=](vec3 point) { return FromCorner({FromAxis(point) - radius, std::abs(point.y) - height, -faraway}, round); },
      CornersOf(vec3{radius, height, radius})};
}

Form Ring(float radius, float thickness) {
  return {[=](vec3 point) { return length(vec2(FromAxis(point) - radius, point.y)) - thickness; },
          CornersOf(vec3{radius + thickness, thickness, radius + thickness})};
}

Form Tube(const std::vector<vec4>& balls) {
  const std::vector<vec4> curve = CurveThrough(balls);
  auto distance = [curve](vec3 point) {
    float least = faraway;
    for (size_t i = 1; i < curve.size(); i++) least = std::min(least, FromCone(curve[i - 1], curve[i], point));
    return least;
  };
  return {distance, curve};
}

// Closes the profile with its mirror image instead of a line along the axis, so that its tips are rounded like other
// corners.
Form Lathe(const std::vector<vec2>& profile, float round) {
  std::vector<vec2> corners = profile;
  for (auto corner = profile.rbegin(); corner != profile.rend(); ++corner)
    if (corner->x > 0) corners.emplace_back(-corner->x, corner->y);
  const std::vector<vec2> outline = Rounded(corners, round);
  const float radius = std::ranges::max(outline, {}, [](vec2 point) { return point.x; }).x;
  return {[outline](vec3 point) { return FromOutline(outline, {FromAxis(point), point.y}); },
          CornersOf(Thickened(outline, radius))};
}

Form Slab(float thickness, const std::vector<vec2>& corners, float round) {
  const std::vector<vec2> outline = Rounded(corners, round);
  const Bounds box = Thickened(outline, thickness);
  auto distance = [=, rim = std::min(round, Smallest(box.Size()) / 2)](vec3 point) {
    return FromCorner({FromOutline(outline, point), std::abs(point.z) - thickness, -faraway}, rim);
  };
  return {distance, CornersOf(box)};
}

}  // namespace toys
