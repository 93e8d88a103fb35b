#include "engine/widgets/area.h"

#include "engine/camera.h"
#include "engine/ui.h"

namespace engine {

namespace inside {

namespace {

constexpr float height = 2436, drawnWidth = 1125;
constexpr float unitsOnScreen = 10 / height;  // units per pixel: the camera of screens shows a height of ten units
constexpr float topRow = 300;                 // height of the row of buttons at the upper edge, in pixels

// The extent of a rectangle in one dimension.
struct Span {
  float from = 0, to = 0;
  float Length() const { return to - from; }
};
Span Across(Rect r) { return {r.x, r.x + r.width}; }
Span Up(Rect r) { return {r.y, r.y + r.height}; }

// Derives the anchor from the drawing: a node from edge to edge is stretched, and a node near an edge stays there.
Anchor AsDrawn(Span node, Span in, bool hasEdges) {
  if (node.from <= in.from + 2 && node.to >= in.to - 2) return Anchor::Both;
  if (!hasEdges) return Anchor::Middle;
  float middle = ((node.from + node.to) / 2 - in.from) / in.Length();
  return middle < 1 / 3.f ? Anchor::Low : middle > 2 / 3.f ? Anchor::High : Anchor::Middle;
}

Span Follow(Anchor anchor, Span node, Span was, Span is, bool isCanvas) {
  float low = is.from - was.from, high = is.to - was.to, middle = (low + high) / 2;
  switch (anchor) {
    case Anchor::Low: return {node.from + low, node.to + low};
    case Anchor::High: return {node.from + high, node.to + high};
    case Anchor::Both:  // a background that is larger than the screen isn't stretched
      if (isCanvas && node.from <= is.from && node.to >= is.to) return node;
      return {node.from + low, node.to + high};
    default: return {node.from + middle, node.to + middle};
  }
}

bool IsEmpty(Rect rect) { return rect.width <= 0 && rect.height <= 0; }

void LetFollow(Object& above, Rect was, Rect is) {
  bool isCanvas = above.parent && was.width == drawnWidth && was.height == height;
  for (Object* child : above.children) {
    Rect area = AreaOf(*child);
    Vec at = child->position, scale = child->scale;
    if (IsEmpty(area)) {  // a group without a size only passes the change on to its children
      auto seen = [&](Rect r) {
        return Rect{(r.x - at.x) / scale.x, (r.y - at.y) / scale.y, r.width / scale.x, r.height / scale.y};
      };
      if (scale.x != 0 && scale.y != 0) LetFollow(*child, seen(was), seen(is));
      continue;
    }
    Span x{at.x + area.x * scale.x, at.x + (area.x + area.width) * scale.x};
    Span y{at.y + area.y * scale.y, at.y + (area.y + area.height) * scale.y};
    bool isInTopRow = isCanvas && y.from > Up(was).to - topRow;
    Anchor across = child->across, up = child->up;
    if (across == Anchor::AsDrawn) across = AsDrawn(x, Across(was), !isCanvas || isInTopRow);
    if (up == Anchor::AsDrawn) up = AsDrawn(y, Up(was), true);
    Span newX = Follow(across, x, Across(was), Across(is), isCanvas);
    Span newY = Follow(up, y, Up(was), Up(is), isCanvas);

    // The pivot keeps its relative position within the node.
    float right = x.Length() > 0 ? (at.x - x.from) / x.Length() : 0;
    float above = y.Length() > 0 ? (at.y - y.from) / y.Length() : 0;
    child->position = {newX.from + right * newX.Length(), newY.from + above * newY.Length(), at.z};
    child->Moved();
    if (newX.Length() == x.Length() && newY.Length() == y.Length()) continue;
    SetArea(*child, {(newX.from - child->position.x) / scale.x, (newY.from - child->position.y) / scale.y,
                     newX.Length() / scale.x, newY.Length() / scale.y});
  }
}

}  // namespace

void StandOnScreen(Object& scene, float pixelsPerUnit) {
  bool isForScreen = pixelsPerUnit == 1;
  if (isForScreen == scene.isOnScreen) return;
  scene.scale = Vec(1, 1, 1) * (isForScreen ? unitsOnScreen : pixelsPerUnit);
  if (!isForScreen) return;
  scene.isOnScreen = true;
  scene.area = Rect::Around({}, {drawnWidth, height});
}

void FitToScreen(Object& scene) {
  if (!IsEmpty(scene.area)) SetArea(scene, Canvas());
}

Rect AreaOf(const Object& object) {
  if (!IsEmpty(object.area)) return object.area;
  return object.sprite ? object.sprite->Area() : Rect();
}

Rect AreaWithAllBelow(Object& object) {
  Rect all = AreaOf(object);
  if (all.width > 0) return all;
  for (const Drawable* drawable : object.drawables) all = drawable->Area();
  for (Object* child : object.children) {
    Rect below = child->isActive ? AreaWithAllBelow(*child) : Rect();
    if (below.width <= 0) continue;
    below = {child->position.x + below.x * child->scale.x, child->position.y + below.y * child->scale.y,
             below.width * child->scale.x, below.height * child->scale.y};
    if (all.width > 0) all.Encapsulate(below);
    else all = below;
  }
  return all;
}

void SetArea(Object& object, Rect area) {
  Rect was = AreaOf(object);
  if (was == area) return;
  object.area = area;
  if (object.sprite) object.Handle().Add<Image>();  // adds the component that stretches the image
  if (!IsEmpty(was)) LetFollow(object, was, area);
}

void SetAnchor(NodeProperties& node, std::string_view words) {
  constexpr std::tuple<std::string_view, Anchor, Anchor> known[] = {
      {"left", Anchor::Low, {}},   {"right", Anchor::High, {}}, {"middle", Anchor::Middle, Anchor::Middle},
      {"bottom", {}, Anchor::Low}, {"top", {}, Anchor::High},   {"stretch", Anchor::Both, Anchor::Both},
      {"wide", Anchor::Both, {}},  {"tall", {}, Anchor::Both}};
  while (!words.empty()) {
    std::string_view word = words.substr(0, words.find(' '));
    words.remove_prefix(std::min(word.size() + 1, words.size()));
    auto found = std::ranges::find(known, word, [](const auto& anchor) { return std::get<0>(anchor); });
    if (found == std::end(known)) return LogError("Unknown anchor \"" + std::string(word) + "\"");
    if (std::get<1>(*found) != Anchor::AsDrawn) node.across = std::get<1>(*found);
    if (std::get<2>(*found) != Anchor::AsDrawn) node.up = std::get<2>(*found);
  }
}

}  // namespace inside

using inside::Object;

Rect Canvas() {
  const Rect screen = Screen();
  return Rect::Around({}, {inside::height * screen.width / screen.height, inside::height});
}

Rect ScreenRect::LocalRect() const { return inside::AreaWithAllBelow(Object::Must(object)); }
Vec ScreenRect::WorldCentre() const { return object.ToWorld(LocalRect().Centre()); }

void ScreenRect::SetSize(Axes to) {
  Rect was = LocalRect();
  float width = to.x.value_or(was.width), height = to.y.value_or(was.height);
  float left = was.width > 0 ? was.x / was.width : -0.5f, lower = was.height > 0 ? was.y / was.height : -0.5f;
  inside::SetArea(Object::Must(object), {left * width, lower * height, width, height});
}
COMPONENT(ScreenRect);

}  // namespace engine
