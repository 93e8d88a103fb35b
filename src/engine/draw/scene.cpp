#include "engine/draw/scene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/bodies/bodies.h"
#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/draw/sprite.h"
#include "engine/draw/window.h"
#include "engine/inside.h"
#include "engine/looks.h"

namespace engine {

namespace inside {

namespace {

const Color greyed(0.96f, 0.9f, 0.83f, 0.62f);  // warm, like all else

// Of one picture its alpha counts, of all others the outline.
void AddShape(Object& shape, bool isHole, std::vector<draw::Mask>& masks) {
  draw::Mask& mask = masks.emplace_back(draw::Mask{.isHole = isHole});
  auto add = [&](Vec corner) { mask.shape.push_back({corner}); };
  if (!shape.sprite) {
    Ref<Collider> collider = shape.Handle().Get<Collider>();
    if (!collider) return masks.pop_back();
    const auto& [corners, radius] = collider->WorldShape();
    constexpr int sides = 48;
    for (int i = 0; corners.size() == 1 && i < sides; i++) {
      float angle = float(i) / sides * 2 * std::numbers::pi_v<float>;
      add(corners[0] + Vec(std::cos(angle), std::sin(angle)) * radius);
    }
    if (corners.size() > 1) std::ranges::for_each(corners, add);
  } else if (std::ranges::any_of(masks, [](const draw::Mask& other) { return bool(other.picture); })) {
    for (Vec corner : shape.sprite->outline)
      add(shape.World().Point((corner - shape.sprite->pivot) / shape.sprite->pixelsPerUnit));
  } else {
    OnTexture picture = OnGpu(*shape.sprite);
    mask.shape = Corners(shape.World(), shape.sprite->Area(), picture.part);
    mask.picture = picture.texture;
  }
}

void DrawThing(Object& object) {
  Look look{.color = object.color};
  for (const Object* o = &object; o; o = o->parent) {
    look.color.a *= o->alpha;
    if (look.veil.a == 0) look.veil = o->veil;
    look.isGreyed |= o->isGreyed;
  }
  if (look.isGreyed) look.veil = greyed;
  if (look.color.a <= 0) return;
  static std::vector<draw::Mask> masks;
  masks.clear();
  if (!AddWindows(object, masks)) return;
  for (const Stencil& stencil : object.stencils)
    if (stencil.shape->life == stencil.life) AddShape(*stencil.shape, stencil.isHole, masks);
  look.masks = masks;
  auto replaces = [](const Drawable* drawable) { return drawable->IsEnabled() && drawable->ReplacesPicture(); };
  if (object.sprite && std::ranges::none_of(object.drawables, replaces))
    DrawPicture(*object.sprite, object.World(), look, look.masks);
  for (Drawable* drawable : object.drawables)
    if (drawable->IsEnabled()) drawable->Draw(look);
}

void DrawThings(const draw::View& view, draw::Texture target, std::optional<Color> background, bool onScreens,
                Vec lookingTo = {0, 0, 1}, std::uint32_t leftOut = 0) {
  if (!onScreens) TakeViews();
  draw::Begin(target, view, background);
  for (Object* object : BackToFront(lookingTo))
    if (object->isOnScreen == onScreens && !(leftOut >> object->objectLayer & 1) &&
        (object->sprite || !object->drawables.empty()))
      DrawThing(*object);
  draw::End();
}

}  // namespace

void DrawThings(Rect world, draw::Texture target, std::optional<Color> background, bool onScreens) {
  DrawThings(draw::View::Of(world), target, background, onScreens);
}

void DrawThings(const Camera& camera, draw::Texture target, std::optional<Color> background) {
  Vec size = target ? draw::SizeOf(target) : Vec(Screen().width, Screen().height);
  DrawThings(camera.OnTarget(size), target, background, camera.isForScreens_, camera.object.WayToWorld({0, 0, 1}),
             camera.leftOut_);
}

void DrawScene(draw::Texture target) {
  DrawnBetweenSteps shown;
  DrawThings(*MainCamera().operator->(), target, MainCamera()->Background());
  DrawThings(*CameraNamed("UICamera").operator->(), target, {});
}

}  // namespace inside

Drawable::Drawable() { inside::Object::Of(object)->drawables.push_back(this); }

}  // namespace engine
