#include "engine/geometry.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/transform.h"

namespace engine {

using inside::Cross, inside::degree;

Vec Unit(Vec vector) {
  float length = Length(vector);
  return length > 1e-6f ? vector / length : Vec();
}

Vec NearestOnSegment(Vec from, Vec to, Vec point) {
  const Vec way = to - from;
  const float length = Dot(way, way);
  return length > 0 ? from + way * std::clamp(Dot(point - from, way) / length, 0.f, 1.f) : from;
}

namespace {

// A rotation: `v` is the axis times the sine of half the angle, `w` is the cosine of half the angle.
struct Quaternion {
  Vec v;
  float w = 1;

  static Quaternion About(Vec axis, float degrees) {
    return {Unit(axis) * std::sin(degrees * degree / 2), std::cos(degrees * degree / 2)};
  }
  static Quaternion Of(Vec angles) {
    return About({0, 1, 0}, angles.y) * About({1, 0, 0}, angles.x) * About({0, 0, 1}, angles.z);
  }
  Quaternion operator*(const Quaternion& first) const {
    return {first.v * w + v * first.w + Cross(v, first.v), w * first.w - Dot(v, first.v)};
  }
  Vec Turn(Vec point) const {
    Vec across = Cross(v, point) * 2;
    return point + across * w + Cross(v, across);
  }
  Vec Angles() const { return inside::AnglesOf({Turn({1, 0, 0}), Turn({0, 1, 0}), Turn({0, 0, 1}), {}}); }
};
float Dot(const Quaternion& a, const Quaternion& b) { return Dot(a.v, b.v) + a.w * b.w; }

}  // namespace

float SignedAngle(Vec from, Vec to, Vec axis) {
  return std::atan2(Dot(Unit(axis), Cross(from, to)), Dot(from, to)) / degree;
}

float AngleBetween(Vec turn, Vec otherTurn) {
  float dot = std::abs(Dot(Quaternion::Of(turn), Quaternion::Of(otherTurn)));
  return dot > 0.999999f ? 0 : 2 * std::acos(dot) / degree;
}

Vec BlendAngles(Vec from, Vec to, float fraction) {
  Quaternion a = Quaternion::Of(from), b = Quaternion::Of(to);
  float dot = Dot(a, b);
  if (dot < 0) b = {-b.v, -b.w}, dot = -dot;  // the negative quaternion is the same rotation, but nearer to `a`
  float angle = std::acos(std::min(dot, 1.0f)), whole = std::sin(angle);
  float ofA = 1 - fraction, ofB = fraction;
  if (whole > 1e-4f) ofA = std::sin(ofA * angle) / whole, ofB = std::sin(ofB * angle) / whole;
  return Quaternion{a.v * ofA + b.v * ofB, a.w * ofA + b.w * ofB}.Angles();
}

Vec AnglesToward(Vec direction, Vec up) {
  Vec z = Unit(direction);
  if (z == Vec()) return {};
  Vec x = Unit(Cross(up, z));
  if (x == Vec()) x = {1, 0, 0};  // the direction is parallel to `up`
  return inside::AnglesOf({x, Cross(z, x), z, {}});
}

Vec TurnedAbout(Vec position, Vec centre, Vec axis, float degrees) {
  return centre + Quaternion::About(axis, degrees).Turn(position - centre);
}
Vec TurnedAbout(Vec angles, Vec axis, float degrees) {
  return (Quaternion::About(axis, degrees) * Quaternion::Of(angles)).Angles();
}

Vec SmoothFollow(Vec point, Vec target, Vec& speed, Seconds smoothing, Seconds step, float topSpeed) {
  float time = step.count(), pull = 2 / std::max(smoothing.count(), 1e-4f);
  if (time <= 0) return point;
  Vec away = point - target;
  float farthest = topSpeed * smoothing.count(), far = Length(away);
  if (far > farthest) away = away * (farthest / far);
  Vec goal = point - away;
  // A critically damped spring, calculated exactly for the whole step
  float left = std::exp(-pull * time);
  Vec push = (speed + away * pull) * time;
  speed = (speed - push * pull) * left;
  Vec next = goal + (away + push) * left;
  if (Dot(target - point, next - target) > 0) next = target, speed = {};
  return next;
}

Vec BezierCurve(Vec from, Vec bend, Vec to, float fraction) {
  float left = 1 - fraction;
  return from * (left * left) + bend * (2 * left * fraction) + to * (fraction * fraction);
}
Vec BezierCurve(Vec from, Vec bend, Vec secondBend, Vec to, float fraction) {
  return BezierCurve(from, bend, secondBend, fraction) * (1 - fraction) +
         BezierCurve(bend, secondBend, to, fraction) * fraction;
}

}  // namespace engine
