#include "engine/draw/scene.h"

#include <cmath>

#include "engine/assets/texture.h"
#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/objects/object.h"

namespace engine::inside {

namespace {

draw::Texture OnGpu(const Sprite& sprite) {
  return sprite.texture ? sprite.texture->OnGpu() : draw::Texture();
}

void Quad(Object& object, const Sprite& sprite, Color color, draw::Texture picture, std::vector<draw::Vertex>& to) {
  Vec size = picture ? draw::SizeOf(picture) : Vec(1, 1);
  Rect cut = sprite.pixels, area = sprite.Area();
  float left = cut.x / size.x, right = (cut.x + cut.width) / size.x;
  float top = cut.y / size.y, bottom = (cut.y + cut.height) / size.y;
  const Affine& at = object.World();
  to = {{at.Point({area.x, area.y}), left, bottom, color},
        {at.Point({area.x + area.width, area.y}), right, bottom, color},
        {at.Point({area.x + area.width, area.y + area.height}), right, top, color},
        {at.Point({area.x, area.y + area.height}), left, top, color}};
}

float AlphaOf(const Object& object) {
  float alpha = 1;
  for (const Object* o = &object; o; o = o->parent) alpha *= o->alpha;
  return alpha;
}

void DrawSprite(Object& object) {
  float alpha = AlphaOf(object) * object.color.a;
  if (alpha <= 0) return;
  static std::vector<draw::Vertex> corners;
  draw::Texture picture = OnGpu(*object.sprite);
  Color color = object.color;
  color.a = alpha;
  Quad(object, *object.sprite, color, picture, corners);
  Object* mask = object.inside && object.inside->life == object.insideLife ? object.inside : nullptr;
  if (!mask || !mask->sprite) return draw::Draw({.picture = picture}, corners);
  draw::Mask shape{.picture = OnGpu(*mask->sprite)};
  Quad(*mask, *mask->sprite, {}, shape.picture, shape.shape);
  draw::Draw({.picture = picture}, corners, {&shape, 1});
}

}  // namespace

void DrawScene(draw::Texture target) {
  Ref<Camera> camera = MainCamera();
  draw::Begin(target, draw::View::Of(camera->View()), camera->Background());
  for (Object* object : BackToFront())
    if (object->sprite) DrawSprite(*object);
  draw::End();
}

}  // namespace engine::inside
