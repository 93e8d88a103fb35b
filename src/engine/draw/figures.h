// Toys as they are drawn: their meshes stay with the graphics processor, and are lit by a soft ramp.
#ifndef ENGINE_DRAW_FIGURES_H
#define ENGINE_DRAW_FIGURES_H

#include "engine/assets/model.h"
#include "engine/draw/lens.h"

namespace engine::draw {

class ShadeMap;

struct Figure {
  std::uint32_t id;  // the same from frame to frame
  const Model* model;
  Affine at;  // in the world
  Color tint, veil;
  bool castsShadow = true;
  bool isSolid = true;  // else only its shadow is drawn with the others
  bool isOutlined = false;
};

// How far a point of the one may lie from that of the other. Infinite if they differ in more than their places.
float PixelsApart(const Figure&, const Figure&, const Lens&);
constexpr float unnoticed = 0.25f;  // pixels

struct Lighting {
  Vec toSun{-0.42f, 0.62f, -0.66f};  // as the camera sees it
  Color color;
  float intensity = 0.7f;
  bool operator==(const Lighting&) const = default;
};

// A figure before a lens
struct Placed {
  Placed(const Figure&, const Lens&);
  bool IsLarge() const { return mesh == &figure.model->fine; }

  Figure figure;
  Affine shadedAt = figure.at;  // where the shade map has it: a shadow that lags must not fall on its own toy
  const engine::Mesh* mesh;     // as fine as its size asks for
  Box pixels;
  float nearest = INFINITY;
};

// In haste only the corners of a mesh are lit. Of a small toy that moves, nobody sees it.
enum class Care { Hasty, Full };

// Into what is aimed at, which has a depth. Without a shade map nothing shades them.
void DrawFigures(std::span<const Placed* const>, const Lens&, const Lighting&, const ShadeMap*, Care = Care::Full);
void DrawOutline(const Placed&, const Lens&);
void DrawMesh(const engine::Mesh&);  // with the program that is in use
void ForgetMeshes(const Model&);     // it is about to go
void ForgetMeshes();                 // their context is gone

}  // namespace engine::draw
#endif
