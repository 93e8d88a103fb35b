// Draws toys with a soft colour ramp. Their meshes stay in GPU memory.
#ifndef ENGINE_DRAW_FIGURES_H
#define ENGINE_DRAW_FIGURES_H

#include "engine/assets/model.h"
#include "engine/draw/lens.h"

namespace engine::draw {

class ShadowMap;

struct Figure {
  std::uint32_t id;  // identifies the toy from frame to frame
  const Model* model;
  Affine at;  // local space to world space
  Color tint, veil;
  bool castsShadow = true;
  bool isOnStage = true;  // drawn on the stage; if false, the stage draws only its shadow
  bool isOutlined = false;
};

// Returns the greatest distance in pixels that a point of the toy may have moved between the two figures. Infinite if
// they differ in more than their transform.
float PixelsApart(const Figure&, const Figure&, const Lens&);
constexpr float unnoticed = 0.25f;  // in pixels; smaller moves aren't redrawn

struct Lighting {
  Vec toSun{-0.42f, 0.62f, -0.66f};  // direction to the light, in view space
  Color color;
  float intensity = 0.7f;
  bool operator==(const Lighting&) const = default;
};

// A figure as seen through a lens.
struct Placed {
  Placed(const Figure&, const Lens&);
  bool IsLarge() const { return mesh == &figure.model->fine; }

  Figure figure;
  // Transform for looking up the shade map. It belongs to the toy's last drawn shadow, which may lag behind the toy:
  // with the current transform, the toy would stand in its own shadow.
  Affine shadedAt = figure.at;
  const engine::Mesh* mesh;  // level of detail for its size on the screen
  Box pixels;
  float nearest = INFINITY;
};

// Hasty computes the lighting per vertex, Full per pixel. On a small toy that moves, the difference isn't visible.
enum class Care { Hasty, Full };

// Draws into the current framebuffer, which needs a depth buffer. Without a shade map, toys don't shade each other.
void DrawFigures(std::span<const Placed* const>, const Lens&, const Lighting&, const ShadowMap*, Care = Care::Full);
void DrawOutline(const Placed&, const Lens&);
void DrawMesh(const engine::Mesh&);  // uses the current shader program
void ForgetMeshes(const Model&);     // called before the model is destroyed
void ForgetMeshes();                 // called when the OpenGL context is closed

}  // namespace engine::draw
#endif
