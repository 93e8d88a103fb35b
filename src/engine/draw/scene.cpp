/*
 * Turns the scene graph into draw calls. DrawScene has the main camera and then the UI camera
 * draw; DrawNodes selects the nodes for one view, from back to front, and draws them directly or,
 * if toys or scenery are among them, through Draw3D. Either way DrawNode handles a single node: it
 * combines the style of its ancestors, collects its masks, and draws its sprite and drawables.
 */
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
    // Without a collider there is no shape, so the entry just added is removed and this node masks
    // nothing.
    if (!collider) return masks.pop_back();
    const auto& [corners, radius] = collider->WorldShape();
    constexpr int sides = 48;
    // A single corner is the centre of a circle, which becomes a polygon with 48 sides; step 12
    // lies at 90 degrees.
    for (int i = 0; corners.size() == 1 && i < sides; i++) {
      float angle = float(i) / sides * 2 * std::numbers::pi_v<float>;
      add(corners[0] + Vec(std::cos(angle), std::sin(angle)) * radius);
    }
    if (corners.size() > 1) std::ranges::for_each(corners, add);
  } else if (std::ranges::any_of(masks, [](const draw::Mask& other) { return bool(other.picture); })) {
    // Converts pixels of the image to local units: with the pivot at (50, 50) and 100 pixels per
    // unit, (150, 50) becomes (1, 0).
    for (Vec corner : shape.sprite->outline)
      add(shape.World().Point((corner - shape.sprite->pivot) / shape.sprite->pixelsPerUnit));
  } else {
    OnTexture picture = OnGpu(*shape.sprite);
    mask.shape = Corners(shape.World(), shape.sprite->Area(), picture.part);
    mask.picture = picture.texture;
  }
}

DrawStyle DrawStyleOf(const Object& object) {
  DrawStyle style{.color = object.color};
  // Alphas multiply, so 0.5 within 0.5 gives 0.25. The nearest veil that isn't fully transparent
  // wins, but a greyed node or ancestor overrides it.
  for (const Object* o = &object; o; o = o->parent) {
    style.color.a *= o->alpha;
    if (style.veil.a == 0) style.veil = o->veil;
    style.isGreyed |= o->isGreyed;
  }
  if (style.isGreyed) style.veil = greyed;
  return style;
}

void DrawNode(Object& object) {
  DrawStyle style = DrawStyleOf(object);
  if (style.color.a <= 0) return;
  static std::vector<draw::Mask> masks;
  masks.clear();
  if (!AddWindows(object, masks)) return;
  // Masks whose stored generation no longer matches that of the node are skipped. The node is read
  // for this check, so its memory has to remain valid.
  for (const NodeMask& mask : object.masks)
    if (mask.shape->generation == mask.generation) AddShape(*mask.shape, mask.isHole, masks);
  style.masks = masks;
  auto replaces = [](const Drawable* drawable) { return drawable->IsEnabled() && drawable->ReplacesPicture(); };
  // A disabled drawable doesn't suppress the sprite, even if it would replace it when enabled.
  if (object.sprite && std::ranges::none_of(object.drawables, replaces))
    DrawPicture(*object.sprite, object.World(), style, style.masks);
  for (Drawable* drawable : object.drawables)
    if (drawable->IsEnabled()) drawable->Draw(style);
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

std::vector<draw::Figure> FiguresOf(std::span<Object* const> nodes) {
  std::vector<draw::Figure> figures;
  for (const Object* node : nodes)
    ForEachToy(*node, [&](const Toy& toy) {
      draw::Figure figure = toy.AsFigure(DrawStyleOf(*node));
      // A toy outside the stage still matters if its shadow may fall into it.
      if (figure.isOnStage || figure.castsShadow) figures.push_back(figure);
    });
  return figures;
}

// Scenery is drawn first, then the stage with the toys, then other nodes, and outlined ones last,
// even if they are scenery. `rowsOfShade` is already scaled here and hides the constant of the
// same name.
void Draw3D(std::span<Object* const> nodes, std::span<const draw::Figure> figures, int rowsOfShade) {
  std::vector<Object*> others, outlined;
  for (Object* node : nodes) {
    bool isOutlined = false;
    ForEachToy(*node, [&](const Toy& toy) { isOutlined |= toy.IsOutlined(); });
    if (isOutlined) outlined.push_back(node);
    else if (IsScenery(*node)) DrawNode(*node);
    else others.push_back(node);
  }
  const draw::View& view = draw::ViewOfFrame();
  draw::DrawStage(figures, LightingFor(view), ShadowStyleFor(view, rowsOfShade));
  for (Object* node : others) {
    draw::HideBehindToys(!figures.empty() && !IsBeforeToys(*node));
    DrawNode(*node);
  }
  // Otherwise the setting of the last node would carry over to the outlined ones.
  draw::HideBehindToys(false);
  for (Object* node : outlined) DrawNode(*node);
}

}  // namespace

void DrawNodes(draw::View view, draw::Texture target, std::optional<Color> background, const NodeFilter& filter) {
  if (!filter.onScreens) TakeViews();
  std::vector<Object*> nodes;
  // Bit n of leftOut stands for object layer n, so 4 leaves out layer 2.
  for (Object* object : BackToFront(view.ahead))
    if (object->isOnScreen == filter.onScreens && !(filter.leftOut >> object->objectLayer & 1) &&
        (object->sprite || !object->drawables.empty()))
      nodes.push_back(object);
  bool hasStage = !filter.onScreens && (Toy::AreThereAny() || Scenery::IsThereAny());
  const std::vector<draw::Figure> figures = hasStage ? FiguresOf(nodes) : std::vector<draw::Figure>();
  // The test before asks whether toys or scenery exist at all, this one whether the selected nodes
  // include some.
  hasStage = hasStage && (!figures.empty() || std::ranges::any_of(nodes, [](Object* o) { return IsScenery(*o); }));
  if (!hasStage && !target && !filter.onScreens) draw::LeaveStage();
  view.is3D |= hasStage;
  draw::Begin(target, view, background);
  // A view half as high as the screen gets 150 rows, and a tiny one still gets 1.
  if (hasStage) Draw3D(nodes, figures, std::max(1, int(rowsOfShade * filter.screenFraction)));
  else
    for (Object* node : nodes) DrawNode(*node);
  draw::End();
}

void DrawScene(draw::Texture target) {
  DrawnBetweenSteps shown;
  Rect all = Screen();
  // Keeps the screen's height and takes the proportions of the target: with a screen 10 units
  // high, 800 x 400 pixels show 20 x 10 units.
  if (Vec size = draw::SizeOf(target); target) all = Rect::Around(all.Centre(), size * (all.height / size.y));
  draw::DrawTogether(target, [&] {
    MainCamera()->Draw(all, target, MainCamera()->Background());
    // Comes second and without a background, so that the level stays visible behind the screens.
    CameraNamed("UICamera")->Draw(all, target, {});
  });
}

}  // namespace inside

// DrawNode goes through this list, so drawables of a node are drawn in the order of their
// construction.
Drawable::Drawable() { inside::Object::Of(object)->drawables.push_back(this); }

}  // namespace engine
