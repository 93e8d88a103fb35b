/*
 * Does the arithmetic between world space, view space and the pixels of a target. Points go
 * through WorldToView first, then through the matrix of ToTarget or through PixelOf, which finds
 * the same place for a single point. Both flip y for textures, so they must change together.
 */
#include "engine/draw/lens.h"

namespace engine::draw {

namespace {

constexpr float nearest = 0.1f;  // distance of the near plane with perspective
constexpr float farthest = 200;  // depth range of an orthographic view, both in front of its origin and behind it

}  // namespace

Vec View::ToView(Vec world) const {
  Vec way = world - origin;
  return {Dot(way, right), Dot(way, up), Dot(way, ahead)};
}

// The lower limit of 0.001 keeps divisions by the scale finite and positive for points at or
// behind the camera.
float View::ScaleAt(float depth) const { return isPerspective ? std::max(depth, nearest / 100) : 1; }

Matrix ToMatrix(const Affine& a) {
  return {a.x.x, a.x.y, a.x.z, 0, a.y.x,      a.y.y,      a.y.z,      0,
          a.z.x, a.z.y, a.z.z, 0, a.origin.x, a.origin.y, a.origin.z, 1};
}

Box Box::Within(const Box& box) const {
  Box both{std::max(left, box.left), std::max(bottom, box.bottom), std::min(right, box.right), std::min(top, box.top)};
  return both.IsEmpty() ? Box() : both;
}

Box Box::Grown(float by) const {
  return {std::floor(left - by), std::floor(bottom - by), std::ceil(right + by), std::ceil(top + by)};
}

Affine Lens::WorldToView() const {
  const Vec &right = view.right, &up = view.up, &ahead = view.ahead;
  return {{right.x, up.x, ahead.x}, {right.y, up.y, ahead.y}, {right.z, up.z, ahead.z}, view.ToView({})};
}

Matrix Lens::ToTarget(const Affine& toSeen) const {
  Vec middle = view.window.Centre(), scale(2 / view.window.width, (isUpsideDown ? -2 : 2) / view.window.height);
  Matrix matrix = ToMatrix(toSeen);
  for (float* column = matrix.data(); column != matrix.data() + 16; column += 4) {
    float w = view.isPerspective ? column[2] : column[3];
    column[0] = (column[0] - middle.x * w) * scale.x;
    column[1] = (column[1] - middle.y * w) * scale.y;
    // With perspective, depth 0.1 gives (0.1 - 0.2) / 0.1 = -1 after the division by w, and great
    // depths approach 1, so there is no far plane. Otherwise -200 to 200 becomes -1 to 1.
    column[2] = view.isPerspective ? column[2] - 2 * nearest * column[3] : column[2] / farthest;
    column[3] = w;
  }
  return matrix;
}

Vec Lens::PixelOf(Vec seen) const {
  Vec inWindow = seen / view.ScaleAt(seen.z);
  float across = (inWindow.x - view.window.x) / view.window.width,
        up = (inWindow.y - view.window.y) / view.window.height;
  return {across * size.x, (isUpsideDown ? 1 - up : up) * size.y};
}

Lens Lens::Part(const Box& pixels) const {
  Lens part{view, pixels.Size(), true};
  Vec pixel(view.window.width / size.x, view.window.height / size.y);
  // Rows of a texture count from the top: at a height of 100, a box with `top` 30 begins 70 pixels
  // above the window's lower edge.
  float lowest = isUpsideDown ? size.y - pixels.top : pixels.bottom;
  part.view.window = {view.window.x + pixels.left * pixel.x, view.window.y + lowest * pixel.y, part.size.x * pixel.x,
                      part.size.y * pixel.y};
  return part;
}

}  // namespace engine::draw
