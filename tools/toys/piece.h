// A piece of a toy has one skin: a shape, and all that was melted into it, cut from it and painted on it.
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

// A form in its place, and what it does to the shapes before it.
class Shape {
 public:
  Shape(Form, const mat4& place);
  float Distance(vec3 point) const { return scale_ * form_.distance(toForm_ * vec4(point, 1)); }
  const Bounds& Box() const { return box_; }

  Action action = Action::Add;
  std::optional<Paint> paint;  // none: the skin keeps what it has
  float melt = 0;              // how wide the fillet is where it meets the others
  float soft = 0;              // over how far its paint fades

 private:
  Form form_;
  mat4 toForm_;
  float scale_;  // the least of the three: a distance may be told too short, but never too long
  Bounds box_;
};

using Piece = std::vector<Shape>;

float Distance(std::span<const Shape> piece, vec3 point);
float Distance(const std::vector<Piece>&, vec3 point);  // from the nearest
vec3 Normal(const Piece&, vec3 point, float blur);      // what is smaller than `blur` doesn't tilt it
Bounds BoxAround(const Piece&);

}  // namespace toys
#endif
