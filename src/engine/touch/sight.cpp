#include "engine/touch/sight.h"

#include <cmath>

#include "engine/assets/texture.h"
#include "engine/camera.h"
#include "engine/draw/drawable.h"
#include "engine/objects/object.h"
#include "engine/touch/outline.h"

namespace engine::inside {

namespace {

// In pixels of the sprite, from its lower left corner
std::optional<Vec> OnSprite(Object& thing, const Ray& sight) {
  const Affine inverse = Inverse(thing.World());
  const Vec from = inverse.Point(sight.origin), way = inverse.Direction(sight.direction);
  if (way.z == 0) return {};
  const Vec point = from - way * (from.z / way.z);
  const Sprite& sprite = *thing.sprite;
  return Vec{point.x * sprite.pixelsPerUnit + sprite.pivot.x, point.y * sprite.pixelsPerUnit + sprite.pivot.y};
}

bool IsOnOutline(Object& thing, const Ray& sight) {
  if (!thing.sprite || thing.sprite->outline.empty()) return false;
  const std::optional<Vec> point = OnSprite(thing, sight);
  return point && Contains({.corners = thing.sprite->outline}, *point);
}

bool IsPlainPicture(const Object& thing) {
  return !thing.isOnScreen && thing.sprite && thing.sprite->texture && thing.sprite->texture->file.ends_with(".page") &&
         std::ranges::none_of(thing.drawables, [](const Drawable* drawn) { return drawn->ReplacesPicture(); });
}

bool IsOpaque(Object& thing, const Ray& sight) {
  if (!IsPlainPicture(thing) || !IsOnOutline(thing, sight)) return false;
  const Vec point = *OnSprite(thing, sight);
  const Rect& part = thing.sprite->pixels;
  const Page pixel =
      thing.sprite->texture->Pixels({std::floor(part.x + point.x), std::floor(part.y + part.height - point.y), 1, 1});
  constexpr int faint = 80;  // of 255
  return pixel.pixels.size() == 4 && pixel.pixels[3] > faint;
}

}  // namespace

std::vector<Object*> PicturesAt(Vec screenPoint) {
  const Ray sight = MainCamera()->RayThrough(screenPoint);
  std::vector<Object*> pictures;
  for (Object* thing : BackToFront())
    if (IsPlainPicture(*thing) && IsOnOutline(*thing, sight)) pictures.push_back(thing);
  std::ranges::reverse(pictures);
  return pictures;
}

bool IsFaint(const Object& thing) {
  float alpha = thing.color.a;
  for (const Object* above = &thing; above; above = above->parent) alpha *= above->alpha;
  return alpha < 0.3f;
}

bool IsSeenAt(Object& thing, Vec screenPoint) {
  if (IsFaint(thing)) return false;
  const Ray sight = MainCamera()->RayThrough(screenPoint);
  for (const Object* above = &thing; above; above = above->parent) {
    bool isWithin = false, hasShape = false;
    for (const Stencil& stencil : above->stencils) {
      if (stencil.shape->life != stencil.life) continue;
      const bool isThere = IsOnOutline(*stencil.shape, sight);
      if (stencil.isHole && isThere) return false;
      hasShape |= !stencil.isHole;
      isWithin |= isThere;
    }
    if (hasShape && !isWithin) return false;
  }
  return IsOpaque(thing, sight);
}

}  // namespace engine::inside
