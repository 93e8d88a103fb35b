#include "engine/draw/scene.h"

#include <algorithm>

#include "engine/assets/texture.h"
#include "engine/camera.h"
#include "engine/draw/drawable.h"
#include "engine/draw/window.h"
#include "engine/inside.h"
#include "engine/objects/object.h"

namespace engine {

namespace inside {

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

void DrawThing(Object& object) {
  Look look{.color = object.color};
  for (const Object* o = &object; o; o = o->parent) {
    look.color.a *= o->alpha;
    if (look.veil.a == 0) look.veil = o->veil;
  }
  if (look.color.a <= 0) return;
  static std::vector<draw::Mask> masks;
  masks.clear();
  if (!AddWindows(object, masks)) return;
  Object* shape = object.inside && object.inside->life == object.insideLife ? object.inside : nullptr;
  if (shape && shape->sprite) {
    draw::Mask& mask = masks.emplace_back();
    mask.picture = OnGpu(*shape->sprite);
    Quad(*shape, *shape->sprite, {}, mask.picture, mask.shape);
  }
  look.masks = masks;
  auto replaces = [](const Drawable* drawable) { return drawable->IsEnabled() && drawable->ReplacesPicture(); };
  if (object.sprite && std::ranges::none_of(object.drawables, replaces)) {
    static std::vector<draw::Vertex> corners;
    draw::Texture picture = OnGpu(*object.sprite);
    Quad(object, *object.sprite, look.color, picture, corners);
    draw::Draw({.picture = picture, .veil = look.veil}, corners, look.masks);
  }
  for (Drawable* drawable : object.drawables)
    if (drawable->IsEnabled()) drawable->Draw(look);
}

void DrawThings(Ref<Camera> camera, draw::Texture target, std::optional<Color> background, bool onScreens) {
  draw::Begin(target, draw::View::Of(camera->View()), background);
  for (Object* object : BackToFront())
    if (object->isOnScreen == onScreens && (object->sprite || !object->drawables.empty())) DrawThing(*object);
  draw::End();
}

}  // namespace

void DrawScene(draw::Texture target) {
  DrawThings(MainCamera(), target, MainCamera()->Background(), false);
  DrawThings(CameraNamed("UICamera"), target, {}, true);
}

}  // namespace inside

Drawable::Drawable() { inside::Object::Of(object)->drawables.push_back(this); }

}  // namespace engine
