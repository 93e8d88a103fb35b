// A piece of a toy: a shape, and all shapes that were melted into it, cut from it or painted on it. It has one
// continuous surface.
#ifndef TOYS_PIECE_H
#define TOYS_PIECE_H

#include <optional>
#include <span>

#include "forms.h"

namespace toys {

struct Paint {
  vec3 colour{1};
  bool isMatt = false;
  bool operator==(const Paint&) const = default;
};

enum class Action { Add, Cut, Keep, Paint };

// A form with its transform, and how it changes the shapes before it.
class Shape {
 public:
  Shape(Form, const mat4& place);
  float Distance(vec3 point) const { return scale_ * form_.distance(toForm_ * vec4(point, 1)); }
  const Bounds& Box() const { return box_; }

  Action action = Action::Add;
  std::optional<Paint> paint;  // empty: the surface keeps its paint
  float melt = 0;              // width of the fillet where it meets the other shapes
  float soft = 0;              // the paint fades from this far inside the shape to this far outside; 0: a sharp edge

 private:
  Form form_;
  mat4 toForm_;
  float scale_;  // scale of the smallest axis, so that distances may be too short, but never too long
  Bounds box_;
};

using Piece = std::vector<Shape>;

float Distance(std::span<const Shape> piece, vec3 point);
float Distance(const std::vector<Piece>&, vec3 point);  // distance from the nearest piece
vec3 Normal(const Piece&, vec3 point, float blur);      // details smaller than `blur` don't affect it
Bounds BoxAround(const Piece&);

}  // namespace toys
#endif
