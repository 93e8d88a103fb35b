// Turns sprites into textures and quads.
#ifndef ENGINE_DRAW_SPRITE_H
#define ENGINE_DRAW_SPRITE_H

#include "engine/draw/drawable.h"
#include "engine/objects/object.h"

namespace engine::inside {

struct OnTexture {
  draw::Texture texture;
  Rect part;  // texture coordinates, from the upper left corner (0, 0) to the lower right one (1, 1)
};
OnTexture OnGpu(const Sprite&);
std::shared_ptr<const Sprite> MakeSprite(const draw::Picture&);           // its pivot is in the middle
std::shared_ptr<const Sprite> MakeSprite(draw::Texture onGpu, Vec size);  // the sprite owns the texture

// Builds a quad in world space, counter-clockwise from the lower left corner. `area` is in the node's local space,
// `part` in texture coordinates.
void PutCorners(const Affine& at, Rect area, Rect part, Color, std::vector<draw::Vertex>& to);
std::vector<draw::Vertex> Corners(const Affine& at, Rect area, Rect part, Color = {});

inline Color Tinted(Color color, Color by) { return {color.r * by.r, color.g * by.g, color.b * by.b, color.a * by.a}; }
void DrawPicture(const Sprite&, const Affine& at, const DrawStyle&, std::span<const draw::Mask>);

}  // namespace engine::inside
#endif
