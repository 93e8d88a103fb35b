// Builds meshes: lines with round corners and ends, and soft edges around 2D shapes.
#ifndef ENGINE_DRAW_LINE_H
#define ENGINE_DRAW_LINE_H

#include "engine/draw/gpu.h"

namespace engine::draw {

struct LineEnd {
  float width = 0.1f;
  Color color;
};

struct LineStyle {
  LineEnd begin, end;
  bool isClosed = false;
  float dashes = 0;     // number of dashes, which may be fractional; 0: a solid line
  float travelled = 0;  // how far the dashes have moved, as a fraction of the distance from one dash to the next
  float dashed = 0.5f;  // fraction of the line that the dashes cover
};

// Texture coordinate u goes along the line, v across. The edges fade out over one pixel. With a 3D view, the line keeps
// its depth and faces the camera.
Mesh Line(std::span<const Vec> points, const LineStyle&, float pixel = PixelSize(), const View& = {});

Mesh Fan(std::span<const Vertex> convexShape);
void Soften(Mesh&, float pixel = PixelSize());  // adds a border of one pixel in which the shape fades out

}  // namespace engine::draw
#endif
