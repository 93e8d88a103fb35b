// Vector maths for generating toys. x points right, y up and z towards the viewer, and a toy is about 100 wide.
#ifndef TOYS_SPACE_H
#define TOYS_SPACE_H

#include <algorithm>
#include <glm/glm.hpp>

namespace toys {

using glm::ivec3, glm::mat4, glm::vec2, glm::vec3, glm::vec4;

constexpr float faraway = 1e6f;
// An angle in radians: repeated rotations by it are spread evenly and never line up.
constexpr float goldenAngle = 2.399963f;
constexpr vec3 xAxis{1, 0, 0}, yAxis{0, 1, 0}, zAxis{0, 0, 1};

inline float Largest(vec3 v) { return std::max({v.x, v.y, v.z}); }
inline float Smallest(vec3 v) { return std::min({v.x, v.y, v.z}); }

// Direction number i of `count` that are spread evenly over a sphere.
inline vec3 Direction(int i, int count) {
  const float y = 1 - float(2 * i + 1) / float(count), radius = std::sqrt(1 - y * y), angle = float(i) * goldenAngle;
  return {radius * std::cos(angle), y, radius * std::sin(angle)};
}

struct Bounds {
  vec3 low{faraway}, high{-faraway};

  void Add(vec3 point, float margin = 0) { low = min(low, point - margin), high = max(high, point + margin); }
  void Add(const Bounds& other, float margin = 0) { Add(other.low, margin), Add(other.high, margin); }
  vec3 Size() const { return high - low; }
  float Distance(vec3 point) const { return length(max(max(low - point, point - high), 0.f)); }
};

// Visits every `step`th cell of a grid along each axis.
void ForEachCell(ivec3 cells, int step, auto visit) {
  for (int z = 0; z < cells.z; z += step)
    for (int y = 0; y < cells.y; y += step)
      for (int x = 0; x < cells.x; x += step) visit(ivec3(x, y, z));
}

}  // namespace toys
#endif
