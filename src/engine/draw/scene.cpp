#include "engine/draw/scene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/bodies/bodies.h"
#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/draw/frame.h"
#include "engine/draw/light.h"
#include "engine/draw/sprite.h"
#include "engine/draw/window.h"
#include "engine/inside.h"
#include "engine/looks.h"
#include "engine/room.h"
#include "engine/toy.h"

namespace engine {

namespace inside {

namespace {

const Color greyed(0.96f, 0.9f, 0.83f, 0.62f);  // a warm tone, blended over disabled nodes
constexpr float rowsOfShade = 300;              // texels of the shade map per screen height

// Adds a node's shape to the masks. Only one mask may have a picture, so the first image masks by its alpha, and all
// others by their outline. A node without an image masks by its collider.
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

DrawStyle DrawStyleOf(const Object& object) {
  DrawStyle look{.color = object.color};
  for (const Object* o = &object; o; o = o->parent) {
    look.color.a *= o->alpha;
    if (look.veil.a == 0) look.veil = o->veil;
    look.isGreyed |= o->isGreyed;
  }
  if (look.isGreyed) look.veil = greyed;
  return look;
}

void DrawThing(Object& object) {
  DrawStyle look = DrawStyleOf(object);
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

// ---- 3D

template <class F> bool IsOrIsBelow(const Object& object, F holds) {
  for (const Object* o = &object; o; o = o->parent)
    if (holds(*o)) return true;
  return false;
}
bool IsScenery(const Object& object) {
  return IsOrIsBelow(object, [](const Object& o) { return o.isScenery; });
}
bool IsBeforeToys(const Object& object) {
  return IsOrIsBelow(object, [](const Object& o) { return o.hasLayer && o.layer >= Layer::UI; });
}

template <class F> void ForEachToy(const Object& object, F f) {
  for (const Drawable* drawable : object.drawables)
    if (auto toy = dynamic_cast<const Toy*>(drawable); toy && toy->IsEnabled() && toy->Shape()) f(*toy);
}

std::vector<draw::Figure> FiguresOf(std::span<Object* const> things) {
  std::vector<draw::Figure> figures;
  for (const Object* thing : things)
    ForEachToy(*thing, [&](const Toy& toy) {
      draw::Figure figure = toy.AsFigure(DrawStyleOf(*thing));
      if (figure.isSolid || figure.castsShadow) figures.push_back(figure);
    });
  return figures;
}

void DrawInSpace(std::span<Object* const> things, std::span<const draw::Figure> figures, int rowsOfShade) {
  std::vector<Object*> others, outlined;
  for (Object* thing : things) {
    bool isOutlined = false;
    ForEachToy(*thing, [&](const Toy& toy) { isOutlined |= toy.IsOutlined(); });
    if (isOutlined) outlined.push_back(thing);
    else if (IsScenery(*thing)) DrawThing(*thing);
    else others.push_back(thing);
  }
  const draw::View& view = draw::ViewOfFrame();
  draw::DrawStage(figures, LightingFor(view), ShadingFor(view, rowsOfShade));
  for (Object* thing : others) {
    draw::HideBehindToys(!figures.empty() && !IsBeforeToys(*thing));
    DrawThing(*thing);
  }
  draw::HideBehindToys(false);
  for (Object* thing : outlined) DrawThing(*thing);
}

}  // namespace

void DrawThings(draw::View view, draw::Texture target, std::optional<Color> background, const Chosen& chosen) {
  if (!chosen.onScreens) TakeViews();
  std::vector<Object*> things;
  for (Object* object : BackToFront(view.ahead))
    if (object->isOnScreen == chosen.onScreens && !(chosen.leftOut >> object->objectLayer & 1) &&
        (object->sprite || !object->drawables.empty()))
      things.push_back(object);
  bool hasStage = !chosen.onScreens && (Toy::AreThereAny() || Scenery::IsThereAny());
  const std::vector<draw::Figure> figures = hasStage ? FiguresOf(things) : std::vector<draw::Figure>();
  hasStage = hasStage && (!figures.empty() || std::ranges::any_of(things, [](Object* o) { return IsScenery(*o); }));
  if (!hasStage && !target && !chosen.onScreens) draw::LeaveStage();
  view.isInSpace |= hasStage;
  draw::Begin(target, view, background);
  if (hasStage) DrawInSpace(things, figures, std::max(1, int(rowsOfShade * chosen.shareOfScreen)));
  else
    for (Object* thing : things) DrawThing(*thing);
  draw::End();
}

void DrawScene(draw::Texture target) {
  DrawnBetweenSteps shown;
  Rect all = Screen();
  if (Vec size = draw::SizeOf(target); target) all = Rect::Around(all.Centre(), size * (all.height / size.y));
  draw::DrawTogether(target, [&] {
    MainCamera()->Draw(all, target, MainCamera()->Background());
    CameraNamed("UICamera")->Draw(all, target, {});
  });
}

}  // namespace inside

Drawable::Drawable() { inside::Object::Of(object)->drawables.push_back(this); }

}  // namespace engine
