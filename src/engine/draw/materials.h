// The looks that a sprite can have besides its plain picture: pictures, masks and shapes put together.
#ifndef ENGINE_DRAW_MATERIALS_H
#define ENGINE_DRAW_MATERIALS_H

#include <array>

#include "engine/draw/line.h"

namespace engine::draw {

// Corners in the world, from the lower left one counter-clockwise
struct Sprite {
  Texture picture;
  std::array<Vertex, 4> corners;
  Vec size;                     // in units, before it is scaled or turned
};

// A picture seen through the sprite's outline, like a piece of a jigsaw. A point that lies x to the right of the
// sprite's upper left corner and y above it, so y is below 0, shows the picture at (x, y) * scale + offset, from its
// lower left corner (0, 0) to its upper right one (1, 1).
struct ThroughOutline {
  Texture picture;
  Vec scale{1, 1}, offset;
  float flash = 0;              // 0.5 is half way to white
};
void Draw(const Sprite&, const ThroughOutline&, std::vector<Mask> = {});

// A flat sheet that shows its back where it has been turned over: where its corners go round clockwise.
struct Sheet {
  Texture front, back;          // no back: the front colour alone
  Color frontColor, backColor;
  Color veil{1, 1, 1, 0};
};
void Draw(std::span<const Vertex> shape, const Sheet&, std::span<const Mask> = {});

// Grain within the sprite's outline. Each plank is cut from another place of a picture that repeats itself.
struct Plank {
  Texture grain;
  float grainSize = 5;          // how many units the picture covers
  std::uint32_t cut = 0;        // any number
};
void Draw(const Sprite&, const Plank&, std::vector<Mask> = {});

// All is dark but a round hole.
struct Spotlight {
  Vec centre;
  float radius = 1;
  Color dark{0.36f, 0.23f, 0.36f, 0.6f};
};
void Draw(Rect area, const Spotlight&);

// Dashes that run along a line. Speed and length are counted in the same small steps; the scale says how many dashes
// one step is.
struct TravellingDashes {
  float length = 10, lengthScale = 1, speed = 0;
};
void Apply(const TravellingDashes&, Seconds time, LineStyle&);

}  // namespace engine::draw
#endif
