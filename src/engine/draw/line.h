// Makes triangles of points: lines with round corners and ends, and soft edges around flat shapes.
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
  float dashes = 0;     // so many from begin to end; 0: it is drawn through
  float travelled = 0;  // how far they have moved on: 1 looks like 0 again
  float dashed = 0.5f;  // how much of the way they cover
};

// In the picture of its paint, u goes along the line and v across. Its edges fade over one pixel. With a view
// in space it keeps its depth, and turns its face to the camera.
Mesh Line(std::span<const Vec> points, const LineStyle&, float pixel = PixelSize(), const View& = {});

Mesh Fan(std::span<const Vertex> convexShape);
void Soften(Mesh&, float pixel = PixelSize());  // its outer edges fade over one more pixel

}  // namespace engine::draw
#endif
