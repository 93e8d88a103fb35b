/*
 * Turns each look into texture coordinates, colours and masks, and passes these to the general
 * Draw. Looks that fill a sprite's outline add the sprite's picture as the last mask, then give a
 * copy of its corners new texture coordinates. Nothing is kept between calls; the dashes are only
 * written into a line style, which the caller draws afterwards.
 */
#include "engine/draw/materials.h"

#include <cmath>
#include <numbers>

namespace engine::draw {

namespace {

Mask OutlineOf(const Sprite& sprite) {
  return {.shape = {sprite.corners.begin(), sprite.corners.end()}, .picture = sprite.picture};
}

// From the sprite's lower left corner
Vec PlaceOf(size_t corner, Vec size) { return {corner == 1 || corner == 2 ? size.x : 0, corner >= 2 ? size.y : 0}; }

}  // namespace

void Draw(const Sprite& sprite, const ThroughOutline& look, std::vector<Mask> masks) {
  masks.push_back(OutlineOf(sprite));
  auto corners = sprite.corners;
  for (size_t i = 0; i < corners.size(); i++) {
    // Moves the origin from the lower left to the upper left corner: for a size of (2, 1), the
    // lower left corner becomes (0, -1) and the upper left one (0, 0).
    Vec place = PlaceOf(i, sprite.size) - Vec(0, sprite.size.y);
    corners[i].u = place.x * look.scale.x + look.offset.x;
    corners[i].v = 1 - (place.y * look.scale.y + look.offset.y);
  }
  Draw({.picture = look.picture, .veil = {1, 1, 1, look.flash}}, corners, masks);
}

void Draw(std::span<const Vertex> shape, const Sheet& look, std::span<const Mask> masks) {
  // Twice the signed area, summed over triangles that share the first corner. A unit square gives
  // 2 counter-clockwise and -2 clockwise.
  float area = 0;
  for (size_t i = 2; i < shape.size(); i++) {
    Vec a = shape[i - 1].position - shape[0].position, b = shape[i].position - shape[0].position;
    area += a.x * b.y - a.y * b.x;
  }
  // A sheet seen exactly edge on has an area of 0 and shows its front.
  bool isFront = area >= 0;
  std::vector<Vertex> corners(shape.begin(), shape.end());
  Color side = isFront ? look.frontColor : look.backColor;
  for (Vertex& corner : corners) {
    Color& color = corner.color;
    color = {color.r * side.r, color.g * side.g, color.b * side.b, color.a * side.a};
  }
  Draw({.picture = isFront ? look.front : look.back, .veil = look.veil}, corners, masks);
}

void Draw(const Sprite& sprite, const Plank& look, std::vector<Mask> masks) {
  masks.push_back(OutlineOf(sprite));
  auto corners = sprite.corners;
  // The product wraps at 32 bits; its upper and lower halves give a start from 0 to just below 1
  // in each direction. A cut of 0 starts at (0, 0).
  std::uint32_t mixed = look.cut * 2654435761u;  // neighbouring numbers lead to places far apart
  Vec start(float(mixed >> 16) / 65536, float(mixed & 0xffff) / 65536);
  for (size_t i = 0; i < corners.size(); i++) {
    // Coordinates may go past 1: a plank 10 units long with a grain size of 5 spans the picture
    // twice.
    Vec place = PlaceOf(i, sprite.size) * (1 / look.grainSize) + start;
    corners[i].u = place.x, corners[i].v = 1 - place.y;
  }
  Draw({look.grain}, corners, masks);
}

void Draw(Rect area, const Spotlight& look) {
  Mask hole{.isHole = true};
  constexpr int kSides = 64;
  for (int i = 0; look.radius > 0 && i < kSides; i++) {
    float angle = float(i) / kSides * 2 * std::numbers::pi_v<float>;
    hole.shape.push_back({look.centre + Vec(std::cos(angle), std::sin(angle)) * look.radius});
  }
  float right = area.x + area.width, top = area.y + area.height;
  const Vertex corners[] = {{{area.x, area.y}, 0, 0, look.dark}, {{right, area.y}, 0, 0, look.dark},
                            {{right, top}, 0, 0, look.dark}, {{area.x, top}, 0, 0, look.dark}};
  Draw({}, corners, {&hole, 1});
}

void Apply(const TravellingDashes& look, Seconds time, LineStyle& line) {
  line.dashes = look.length * look.lengthScale;
  // Set, not added up, so time is the whole time since the dashes began to move, not the time of
  // one frame.
  line.travelled = look.speed * look.lengthScale * time.count();
}

}  // namespace engine::draw
