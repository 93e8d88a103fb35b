#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/objects/life.h"
#include "engine/touch/colliders.h"
#include "engine/touch/outline.h"
#include "engine/touches.h"

namespace engine {

using inside::Life;
using inside::Object;

namespace {

// What is seen at a point of the screen, from near to far.
struct Sight {
  explicit Sight(Vec point) {
    Ref<Camera> camera = MainCamera();
    from = camera->ToWorld({point.x, point.y, 0});
    way = camera->ToWorld({point.x, point.y, 1}) - from;
  }
  Vec At(float z) const { return way.z == 0 ? from : from + way * ((z - from.z) / way.z); }
  Vec from, way;
};

bool IsAmong(const Collider& collider, const Only& only) {
  Node thing = collider.object;
  return (only.triggers || !collider.IsTrigger()) && thing != only.except &&
         (only.nameContains.empty() || thing.NameContains(only.nameContains)) &&
         (only.objectLayer.empty() || thing.ObjectLayer() == only.objectLayer);
}

template <class F> std::vector<Ref<Collider>> Find(const Only& only, F isRight) {
  std::vector<Ref<Collider>> found;
  for (Collider* collider : inside::colliders)
    if (inside::IsFelt(*collider) && isRight(*collider) && IsAmong(*collider, only)) found.push_back(collider);
  return found;
}

// ---- Topmost first

bool HasPicture(const Object& thing) { return thing.isShown && thing.sprite; }

const Object* FirstPicture(const Object& thing) {
  if (HasPicture(thing)) return &thing;
  for (const Object* part : thing.children)
    if (const Object* found = FirstPicture(*part)) return found;
  return nullptr;
}

// A collider lies where its own picture lies, else where the first one below it does, else the nearest above.
const Object* PictureOf(const Object& thing) {
  if (const Object* found = FirstPicture(thing)) return found;
  for (const Object* above = thing.parent; above; above = above->parent)
    if (HasPicture(*above)) return above;
  return &thing;
}

std::vector<Ref<Collider>> TopmostFirst(std::vector<Ref<Collider>> things) {
  if (things.size() < 2) return things;
  struct Place {
    const Object *picture, *thing;
    std::uint32_t number;
    size_t pictureRank = 0, rank = 0;
    Ref<Collider> collider;
  };
  std::vector<Place> places;
  for (Ref<Collider> thing : things) {
    const Object& object = *Object::Of(thing);
    places.push_back({PictureOf(object), &object, Life::NumberOf(thing.operator->()), 0, 0, thing});
  }
  size_t rank = 0;
  for (const Object* drawn : inside::BackToFront()) {
    rank++;
    for (Place& place : places) {
      if (place.picture == drawn) place.pictureRank = rank;
      if (place.thing == drawn) place.rank = rank;
    }
  }
  std::ranges::sort(places, [](const Place& a, const Place& b) {
    return std::tie(a.pictureRank, a.rank, a.number) > std::tie(b.pictureRank, b.rank, b.number);
  });
  for (size_t i = 0; i < places.size(); i++) things[i] = places[i].collider;
  return things;
}

}  // namespace

Vec Finger::WorldPoint(float z) const { return Sight(position).At(z); }

// ---- Questions

std::vector<Ref<Collider>> Pick(Vec screenPoint, Only only) {
  Sight sight(screenPoint);
  return TopmostFirst(Find(only, [&](const Collider& collider) {
    return collider.Contains(sight.At(Life::Of(&collider).object->World().origin.z));
  }));
}

std::vector<Ref<Collider>> PickInWorld(Vec point, Only only) {
  return TopmostFirst(Find(only, [&](const Collider& collider) { return collider.Contains(point); }));
}

std::vector<Ref<Collider>> CollidersNear(Vec point, float radius, Only only) {
  return Find(only, [&](const Collider& collider) { return inside::Contains(collider.WorldShape(), point, radius); });
}

std::vector<Ref<Collider>> CollidersTouching(Ref<Collider> collider, Only only) {
  const Outline& shape = collider->WorldShape();
  return Find(only, [&](const Collider& other) {
    return other.object != collider && inside::Touch(shape, other.WorldShape());
  });
}

std::vector<Hit> HitsOnWay(Vec from, Vec way, float radius, Only only) {
  from.z = way.z = 0;
  std::vector<Hit> hits;
  for (Ref<Collider> collider : Find(only, [](const Collider&) { return true; }))
    if (auto meeting = inside::Meet(collider->WorldShape(), from, way, radius))
      hits.push_back({collider, from + way * meeting->share - meeting->normal * radius, meeting->normal,
                      Length(way) * meeting->share});
  std::ranges::sort(hits, {}, &Hit::distance);
  return hits;
}

}  // namespace engine
