// The shadows of all toys, projected along the light onto the floor, in a small blurred texture: red is the height of
// the topmost toy, green is 1 in the shadow. The texture shows the floor as the camera sees it.
#ifndef ENGINE_DRAW_SHADOW_MAP_H
#define ENGINE_DRAW_SHADOW_MAP_H

#include "engine/draw/figures.h"
#include "engine/draw/surface.h"

namespace engine::draw {

class Program;

struct ShadowStyle {
  Vec up{0, 1, 0};  // normal of the floor, or of the wall
  float floor = 0;  // position of the floor along `up`
  Vec aside;        // horizontal offset of a shadow per unit of height
  Color color;      // multiplied with the scenery where there is shadow
  float onToys = 0;
  int rows = 300;  // height of the texture; fewer rows make softer shadows
  bool isSoft = true;
  bool operator==(const ShadowStyle&) const = default;
};

// All boxes are in pixels of the lens.
class ShadowMap {
 public:
  struct Shadow {
    Box pixels;  // the shadow on the floor; other shadows that overlap it may also fall on this toy
    Box rise;    // bounding box of the offsets from each shadow point to the point of the toy that casts it
  };

  ShadowMap(const Lens&, const ShadowStyle&);
  Box Whole() const;  // the area that the map covers
  Shadow ShadowOf(const Figure&) const;
  void Redraw(const Box& changed, std::span<const Figure* const>) const;  // needs all shadows that overlap `changed`

  void DrawShaded(const Surface& scenery) const;  // draws the scenery with shadows, behind the toys
  void BindTo(Program&) const;                    // binds the map for a shader that uses `shadeMap` and `shadeHeight`
  // Returns the transform from local space to the map's clip space; z is the height above the floor.
  Matrix ToMap(const Affine& at) const;

 private:
  Affine Pressed(const Affine& at) const;  // projects onto the floor, then converts to view space
  Box Texels(const Box& pixels) const;
  void Blur(const Surface& from, const Surface& to, Vec way, const Box& texels) const;

  Lens lens_;
  ShadowStyle shading_;
  Vec texel_;  // size of a texel in pixels
  Surface sharp_, across_, soft_;
};

}  // namespace engine::draw
#endif
