#include "engine/draw/scene.h"

#include <algorithm>

#include "engine/bodies/bodies.h"
#include "engine/camera.h"
#include "engine/draw/sprite.h"
#include "engine/draw/window.h"
#include "engine/inside.h"

namespace engine {

namespace inside {

namespace {

const Color kGreyed(0.96f, 0.9f, 0.83f, 0.62f);  // warm, like all else

void DrawThing(Object& object) {
  Look look{.color = object.color};
  for (const Object* o = &object; o; o = o->parent) {
    look.color.a *= o->alpha;
    if (look.veil.a == 0) look.veil = o->veil;
    look.isGreyed |= o->isGreyed;
  }
  if (look.isGreyed) look.veil = kGreyed;
  if (look.color.a <= 0) return;
  static std::vector<draw::Mask> masks;
  masks.clear();
  if (!AddWindows(object, masks)) return;
  Object* shape = object.inside && object.inside->life == object.insideLife ? object.inside : nullptr;
  if (shape && shape->sprite) {
    OnTexture picture = OnGpu(*shape->sprite);
    masks.push_back({.shape = Corners(shape->World(), shape->sprite->Area(), picture.part),
                     .isHole = object.isOutside,
                     .picture = picture.texture});
  }
  look.masks = masks;
  auto replaces = [](const Drawable* drawable) { return drawable->IsEnabled() && drawable->ReplacesPicture(); };
  if (object.sprite && std::ranges::none_of(object.drawables, replaces))
    DrawPicture(*object.sprite, object.World(), look, look.masks);
  for (Drawable* drawable : object.drawables)
    if (drawable->IsEnabled()) drawable->Draw(look);
}

}  // namespace

void DrawThings(Rect world, draw::Texture target, std::optional<Color> background, bool onScreens) {
  draw::Begin(target, draw::View::Of(world), background);
  for (Object* object : BackToFront())
    if (object->isOnScreen == onScreens && (object->sprite || !object->drawables.empty())) DrawThing(*object);
  draw::End();
}

void DrawScene(draw::Texture target) {
  DrawnBetweenSteps shown;
  DrawThings(MainCamera()->View(), target, MainCamera()->Background(), false);
  DrawThings(CameraNamed("UICamera")->View(), target, {}, true);
}

}  // namespace inside

Drawable::Drawable() { inside::Object::Of(object)->drawables.push_back(this); }

}  // namespace engine
