// 3D transforms. x points right, y up, z away from the viewer.
#ifndef ENGINE_OBJECTS_TRANSFORM_H
#define ENGINE_OBJECTS_TRANSFORM_H

#include <numbers>

#include "engine/values.h"

namespace engine::inside {

constexpr float degree = std::numbers::pi_v<float> / 180;  // one degree in radians

inline Vec Cross(Vec a, Vec b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

// The transform of a node: its three axes in world space, with their scale, and its origin.
struct Affine {
  Vec x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  Vec Direction(Vec v) const { return x * v.x + y * v.y + z * v.z; }
  Vec Point(Vec v) const { return Direction(v) + origin; }
  Rect Around(Rect) const;  // bounds of the transformed rectangle
  bool IsTranslation() const { return x == Vec{1, 0, 0} && y == Vec{0, 1, 0} && z == Vec{0, 0, 1}; }
  bool operator==(const Affine&) const = default;
};
Affine operator*(const Affine& outer, const Affine& inner);
Affine Inverse(const Affine&);  // an axis of length 0 stays 0

Affine Compose(Vec position, Vec angles, Vec scale);  // rotates around z first, then x, then y
Vec AnglesOf(const Affine& turn);                     // each from 0 to 360; the axes may have any length
float Within360(float angle);

}  // namespace engine::inside
#endif
