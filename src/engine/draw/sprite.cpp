/*
 * Turns a sprite into a textured quad and passes it to the renderer. DrawPicture runs the whole
 * path: OnGpu finds the texture and converts the sprite's pixels to texture coordinates,
 * PutCorners places the four vertices, and draw::Draw gets both with the masks.
 */
#include "engine/draw/sprite.h"

#include "engine/assets/texture.h"

namespace engine::inside {

OnTexture OnGpu(const Sprite& sprite) {
  if (!sprite.texture) return {};
  draw::Texture texture = sprite.texture->OnGpu();
  Vec size = draw::SizeOf(texture);
  Rect cut = sprite.pixels;
  // Textures are at least one pixel wide, so x is 0 only if SizeOf didn't find the texture.
  // Otherwise, a cut of 32 pixels at x = 64 in a texture 256 wide gives x 0.25 and width 0.125.
  if (size.x == 0) return {texture, {}};
  return {texture, {cut.x / size.x, cut.y / size.y, cut.width / size.x, cut.height / size.y}};
}

std::shared_ptr<const Sprite> MakeSprite(const draw::Picture& picture) {
  return MakeSprite(draw::MakeTexture(picture), Vec(picture.width, picture.height));
}
std::shared_ptr<const Sprite> MakeSprite(draw::Texture onGpu, Vec size) {
  auto texture = std::make_shared<Texture>();
  texture->onGpu = onGpu;
  return std::make_shared<Sprite>(
      Sprite{.texture = std::move(texture), .pixels = Rect(0, 0, size.x, size.y), .pivot = size / 2});
}

void PutCorners(const Affine& at, Rect area, Rect part, Color color, std::vector<draw::Vertex>& to) {
  float right = area.x + area.width, top = area.y + area.height;
  float end = part.x + part.width, bottom = part.y + part.height;
  to.clear();
  // Positions count upwards but texture coordinates downwards, so the lower corners get `bottom`,
  // the larger value.
  to.push_back({at.Point({area.x, area.y}), part.x, bottom, color});
  to.push_back({at.Point({right, area.y}), end, bottom, color});
  to.push_back({at.Point({right, top}), end, part.y, color});
  to.push_back({at.Point({area.x, top}), part.x, part.y, color});
}

std::vector<draw::Vertex> Corners(const Affine& at, Rect area, Rect part, Color color) {
  std::vector<draw::Vertex> corners;
  PutCorners(at, area, part, color, corners);
  return corners;
}

void DrawPicture(const Sprite& sprite, const Affine& at, const DrawStyle& style, std::span<const draw::Mask> masks) {
  // Static to reuse its memory; two calls must not fill it at once.
  static std::vector<draw::Vertex> corners;
  OnTexture picture = OnGpu(sprite);
  PutCorners(at, sprite.Area(), picture.part, style.color, corners);
  draw::Draw({.picture = picture.texture, .veil = style.veil, .isGrey = style.isGreyed}, corners, masks);
}

}  // namespace engine::inside
