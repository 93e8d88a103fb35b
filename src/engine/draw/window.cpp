#include "engine/draw/window.h"

#include "engine/draw/drawable.h"

namespace engine::inside {

namespace {

// Returns the node's bounding box in world space; empty if one of its components doesn't know its size.
std::optional<Rect> SeenArea(Object& object) {
  std::optional<Rect> seen;
  if (object.sprite) seen = object.sprite->Area();
  for (const Drawable* drawable : object.drawables) {
    Rect area = drawable->Area();
    if (area.width <= 0) return {};
    if (seen) seen->Encapsulate(area);
    else seen = area;
  }
  if (seen) seen = object.World().Around(*seen);
  return seen;
}

bool Holds(Rect outer, Rect inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.x + inner.width <= outer.x + outer.width &&
         inner.y + inner.height <= outer.y + outer.height;
}

}  // namespace

bool AddWindows(Object& object, std::vector<draw::Mask>& masks) {
  std::optional<Rect> seen;
  for (Object* above = object.parent; above; above = above->parent) {
    if (above->window.width <= 0) continue;
    Rect window = above->World().Around(above->window);  // windows are never rotated
    if (!seen) seen = SeenArea(object);
    if (seen && seen->OverlapArea(window) <= 0) return false;
    if (seen && Holds(window, *seen)) continue;
    float right = window.x + window.width, top = window.y + window.height;
    masks.push_back({{{{window.x, window.y}}, {{right, window.y}}, {{right, top}}, {{window.x, top}}}});
  }
  return true;
}

}  // namespace engine::inside
