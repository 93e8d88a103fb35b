#include "engine/objects/transform.h"

#include <cmath>

namespace engine::inside {

namespace {

// Exact for multiples of 90 degrees: an image that is upright again after a rotation must not shimmer.
void SinCos(float angle, float& sin, float& cos) {
  float quarter = angle / 90;
  if (quarter == std::floor(quarter) && std::abs(quarter) < 1e6f) {
    constexpr float exact[] = {0, 1, 0, -1};
    int turns = int(quarter) & 3;
    sin = exact[turns];
    cos = exact[(turns + 1) & 3];
  } else {
    sin = std::sin(angle * degree);
    cos = std::cos(angle * degree);
  }
}

}  // namespace

Rect Affine::Around(Rect area) const {
  auto corner = [&](float x, float y) {
    Vec point = Point({x, y});
    return Rect{point.x, point.y, 0, 0};
  };
  float right = area.x + area.width, top = area.y + area.height;
  Rect around = corner(area.x, area.y);
  for (Rect other : {corner(right, area.y), corner(area.x, top), corner(right, top)}) around.Encapsulate(other);
  return around;
}

Affine operator*(const Affine& outer, const Affine& inner) {
  if (outer.IsTranslation()) return {inner.x, inner.y, inner.z, inner.origin + outer.origin};
  return {outer.Direction(inner.x), outer.Direction(inner.y), outer.Direction(inner.z), outer.Point(inner.origin)};
}

Affine Inverse(const Affine& a) {
  Affine inverse;
  if (!a.IsTranslation()) {
    // Each row of the inverse is perpendicular to two of the axes. 2D nodes may have an axis of length 0.
    Vec rows[] = {Cross(a.y, a.z), Cross(a.z, a.x), Cross(a.x, a.y)};
    float volume = Dot(a.x, rows[0]);
    if (std::abs(volume) < 1e-12f) {
      const Vec axes[] = {a.x, a.y, a.z};
      for (int i = 0; i < 3; i++) {
        float length = Dot(axes[i], axes[i]);
        rows[i] = length < 1e-12f ? Vec() : axes[i] / length;
      }
      volume = 1;
    }
    for (Vec& row : rows) row = row / volume;
    inverse.x = {rows[0].x, rows[1].x, rows[2].x};
    inverse.y = {rows[0].y, rows[1].y, rows[2].y};
    inverse.z = {rows[0].z, rows[1].z, rows[2].z};
  }
  inverse.origin = -inverse.Direction(a.origin);
  return inverse;
}

Affine Compose(Vec position, Vec angles, Vec scale) {
  if (angles == Vec()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
  float sz, cz;
  SinCos(angles.z, sz, cz);
  if (angles.x == 0 && angles.y == 0)
    return {{cz * scale.x, sz * scale.x, 0}, {-sz * scale.y, cz * scale.y, 0}, {0, 0, scale.z}, position};
  float sx, cx, sy, cy;
  SinCos(angles.x, sx, cx);
  SinCos(angles.y, sy, cy);
  Vec x{cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz};
  Vec y{-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz};
  Vec z{sy * cx, -sx, cy * cx};
  return {x * scale.x, y * scale.y, z * scale.z, position};
}

float Within360(float angle) {
  angle = std::fmod(angle, 360.0f);
  return angle < 0 ? angle + 360 : angle;
}

Vec AnglesOf(const Affine& turn) {
  auto unit = [](Vec axis) {
    float length = Length(axis);
    return length < 1e-6f ? Vec() : axis / length;
  };
  Vec x = unit(turn.x), y = unit(turn.y), z = unit(turn.z);
  if (z == Vec()) z = Cross(x, y);
  if (Dot(Cross(x, y), z) < 0) x = -x;  // a mirrored node is treated as a rotated one with a negative width
  float sx = std::clamp(-z.y, -1.0f, 1.0f);
  Vec angles{std::asin(sx), 0, 0};
  if (std::abs(sx) < 0.99999f) {
    angles.y = std::atan2(z.x, z.z);
    angles.z = std::atan2(x.y, y.y);
  } else {
    // The z axis points straight up or down, where rotations around y and z have the same effect
    angles.z = std::atan2(-y.x, x.x);
  }
  angles = angles / degree;
  return {Within360(angles.x), Within360(angles.y), Within360(angles.z)};
}

}  // namespace engine::inside
