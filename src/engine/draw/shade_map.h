// All toys, pressed onto the floor along the light, in a small blurred picture: red is the height of the topmost one,
// green whether there is any. It shows the floor as the camera does, so it always fits the view.
#ifndef ENGINE_DRAW_SHADE_MAP_H
#define ENGINE_DRAW_SHADE_MAP_H

#include "engine/draw/figures.h"
#include "engine/draw/surface.h"

namespace engine::draw {

class Program;

struct Shading {
  Vec up{0, 1, 0};  // of the floor, or out of the wall
  float floor = 0;  // how far along that it lies
  Vec aside;        // where a shadow falls, for each unit of height
  Color color;      // that multiplies the scenery
  float onToys = 0;
  int rows = 300;  // of the map: the fewer, the softer
  bool isSoft = true;
  bool operator==(const Shading&) const = default;
};

// Boxes are in the pixels of the lens.
class ShadeMap {
 public:
  struct Shadow {
    Box pixels;  // that it darkens on the floor, and where the toy itself is looked up
    Box rise;    // the ways from there to the toy
  };

  ShadeMap(const Lens&, const Shading&);
  Box Whole() const;  // that it covers
  Shadow ShadowOf(const Figure&) const;
  void Redraw(const Box& changed, std::span<const Figure* const>) const;  // with all whose shadows meet that

  void DrawShaded(const Surface& scenery) const;  // into what is aimed at, where no toy is
  void Lend(Program&) const;                      // as `shadeMap` and `shadeHeight`
  Matrix ToMap(const Affine& at) const;           // its z is the height

 private:
  Affine Pressed(const Affine& at) const;  // onto the floor, and as the camera sees it
  Box Texels(const Box& pixels) const;
  void Blur(const Surface& from, const Surface& to, Vec way, const Box& texels) const;

  Lens lens_;
  Shading shading_;
  Vec texel_;  // in pixels
  Surface sharp_, across_, soft_;
};

}  // namespace engine::draw
#endif
