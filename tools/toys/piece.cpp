/*
 * Combines the signed distances of a piece's shapes into one, from which Normal gets its slope.
 * Shapes act in order, so a cut or keep only affects those before it. Separate pieces are joined
 * by a plain minimum, so they don't melt together.
 */
#include "piece.h"

#include <utility>

namespace toys {
namespace {

// The smaller value. If they differ by less than `melt`, the result is smaller still, which rounds the joint.
float SmoothMin(float a, float b, float melt) {
  // Two distances of 0 with a melt of 4 give -1, a quarter of the melt. With a melt of 0, near is
  // never positive, so nothing is divided by 0.
  const float near = melt - std::abs(a - b);
  return std::min(a, b) - (near > 0 ? near * near / (4 * melt) : 0);
}

float SmoothMax(float a, float b, float melt) { return -SmoothMin(-a, -b, melt); }

}  // namespace

Shape::Shape(Form form, const mat4& place) : form_(std::move(form)), toForm_(inverse(place)) {
  const vec3 scales(length(place[0]), length(place[1]), length(place[2]));
  // Distances use the smallest scale, but the box needs the largest to cover a stretched form.
  scale_ = Smallest(scales);
  for (vec4 ball : form_.reach) box_.Add(place * vec4(vec3(ball), 1), ball.w * Largest(scales));
}

float Distance(std::span<const Shape> piece, vec3 point) {
  float distance = faraway;
  for (const Shape& shape : piece) {
    switch (shape.action) {
      case Action::Add:
        if (shape.Box().Distance(point) > std::max(distance + shape.melt, 0.f)) break;  // too far away to matter
        distance = SmoothMin(distance, shape.Distance(point), shape.melt);
        break;
      case Action::Cut: distance = SmoothMax(distance, -shape.Distance(point), shape.melt); break;
      case Action::Keep: distance = SmoothMax(distance, shape.Distance(point), shape.melt); break;
      case Action::Paint: break;
    }
  }
  return distance;
}

float Distance(const std::vector<Piece>& pieces, vec3 point) {
  float least = faraway;
  for (const Piece& piece : pieces) least = std::min(least, Distance(piece, point));
  return least;
}

vec3 Normal(const Piece& piece, vec3 point, float blur) {
  // The tiny start keeps normalize from dividing by 0 where the four samples cancel out.
  vec3 slope(1e-9f);
  for (vec3 way : {vec3(1, -1, -1), vec3(-1, -1, 1), vec3(-1, 1, -1), vec3(1, 1, 1)})
    slope += way * Distance(piece, point + way * blur);
  return normalize(slope);
}

Bounds BoxAround(const Piece& piece) {
  Bounds box;
  for (const Shape& shape : piece)
    if (shape.action == Action::Add) box.Add(shape.Box(), shape.melt / 2);
  return box;
}

}  // namespace toys
