#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/objects/life.h"
#include "engine/paint/picture.h"
#include "engine/space.h"
#include "engine/touch/colliders.h"
#include "engine/touch/outline.h"
#include "engine/touches.h"

namespace engine {

using inside::Life;
using inside::Object;
using inside::Sprite;

bool inside::IsAmong(const Collider& collider, const HitFilter& filter) {
  Node thing = collider.object;
  return (filter.triggers || !collider.IsTrigger()) && thing != filter.except &&
         (filter.nameContains.empty() || thing.NameContains(filter.nameContains)) &&
         (filter.objectLayer.empty() || thing.ObjectLayer() == filter.objectLayer);
}

namespace {

// The line of sight through a point of the screen. At(z) is the world point on it at depth z.
struct Sight {
  Sight(Ref<Camera> camera, Vec point) {
    from = camera->ToWorld({point.x, point.y, 0});
    way = camera->ToWorld({point.x, point.y, 1}) - from;
  }
  Vec At(float z) const { return way.z == 0 ? from : from + way * ((z - from.z) / way.z); }
  Vec from, way;
};

template <class F> std::vector<Ref<Collider>> Find(const HitFilter& filter, F isRight, bool isOnScreen = false) {
  std::vector<Ref<Collider>> found;
  for (Collider* collider : inside::colliders)
    if (inside::IsFelt(*collider) && inside::IsOnScreen(*collider) == isOnScreen && isRight(*collider) &&
        inside::IsAmong(*collider, filter))
      found.push_back(collider);
  return found;
}

// ---- Sorting hits, topmost first

bool HasPicture(const Object& thing) { return thing.isShown && inside::PictureOf(thing).width > 0; }

const Object* FirstPicture(const Object& thing) {
  if (HasPicture(thing)) return &thing;
  for (const Object* part : thing.children)
    if (const Object* found = FirstPicture(*part)) return found;
  return nullptr;
}

// The node whose image decides the draw order of a collider: the collider's node, else its first descendant with an
// image, else the nearest parent with one.
const Object* LiesWith(const Object& thing) {
  if (const Object* picture = FirstPicture(thing)) return picture;
  const Object* above = thing.parent;
  while (above && !HasPicture(*above)) above = above->parent;
  return above ? above : &thing;
}

std::vector<Ref<Collider>> TopmostFirst(std::vector<Ref<Collider>> things) {
  if (things.size() < 2) return things;
  struct Place {
    const Object *picture, *thing;
    Ref<Collider> collider;
    size_t pictureRank = 0, rank = 0;
  };
  std::vector<Place> places;
  for (Ref<Collider> thing : things) places.push_back({LiesWith(*Object::Of(thing)), Object::Of(thing), thing});
  size_t rank = 0;
  for (const Object* drawn : inside::BackToFront()) {
    rank++;
    for (Place& place : places) {
      if (place.picture == drawn) place.pictureRank = rank;
      if (place.thing == drawn) place.rank = rank;
    }
  }
  auto rankOf = [](const Place& place) { return std::pair(place.pictureRank, place.rank); };
  std::ranges::sort(places, std::greater(), rankOf);
  std::ranges::transform(places, things.begin(), &Place::collider);
  return things;
}

bool HasPixelAt(const Sprite& picture, Vec point) {
  const Rect area = picture.Area();
  if (!area.Contains(point)) return false;
  const auto shape = inside::ShapeOf(picture);
  auto texel = [](float share, int count) { return std::min(int(share * float(count)), count - 1); };
  const int column = texel((point.x - area.x) / area.width, shape->width);
  const int row = texel((area.y + area.height - point.y) / area.height, shape->height);
  return !shape->alpha.empty() && shape->alpha[size_t(row) * shape->width + column] >= shape->inside;
}

bool IsSeenAt(Node thing, Vec worldPoint) {
  const Object& object = Object::Must(thing);
  return object.isShown &&
         ((object.sprite && HasPixelAt(*object.sprite, thing.ToLocal(worldPoint))) ||
          std::ranges::any_of(thing.Children(), [=](Node part) { return IsSeenAt(part, worldPoint); }));
}

}  // namespace

Vec Finger::WorldPoint(float z) const { return Sight(MainCamera(), position).At(z); }

// ---- Hit tests

std::vector<Ref<Collider>> CollidersAt(Vec screenPoint, HitFilter filter) {
  auto pickThrough = [&](Ref<Camera> camera, bool isOnScreen) {
    Sight sight(camera, screenPoint);
    auto isSeen = [&](const Collider& collider) {
      return collider.Contains(sight.At(Life::Of(&collider).object->World().origin.z));
    };
    return TopmostFirst(Find(filter, isSeen, isOnScreen));
  };
  auto hits = pickThrough(CameraNamed("UICamera"), true), behind = pickThrough(MainCamera(), false);
  hits.insert(hits.end(), behind.begin(), behind.end());
  for (const Hit& hit : HitsUnder(screenPoint, 0, filter)) hits.push_back(hit.collider);
  return hits;
}

Node FirstVisible(const std::vector<Ref<Collider>>& hits, Vec screenPoint) {
  if (hits.size() < 2) return First<Collider>(hits);
  const Sight sight(MainCamera(), screenPoint);
  auto isSeen = [&](Node hit) { return !FirstPicture(*Object::Of(hit)) || IsSeenAt(hit, sight.At(hit.Position().z)); };
  const auto seen = std::ranges::find_if(hits, isSeen);
  if (seen == hits.begin() || seen == hits.end()) return hits[0];
  const Rect near = hits[0]->Bounds(), ground = (*seen)->Bounds();
  const bool liesOnIt =
      ground.Contains({near.x, near.y}) && ground.Contains({near.x + near.width, near.y + near.height});
  return liesOnIt ? hits[0] : *seen;
}

std::vector<Ref<Collider>> CollidersAtWorldPoint(Vec point, HitFilter filter) {
  return TopmostFirst(Find(filter, [&](const Collider& collider) { return collider.Contains(point); }));
}

std::vector<Ref<Collider>> CollidersNear(Vec point, float radius, HitFilter filter) {
  return Find(filter, [&](const Collider& collider) { return inside::Contains(collider.WorldShape(), point, radius); });
}

std::vector<Ref<Collider>> CollidersTouching(Ref<Collider> collider, HitFilter filter) {
  const Outline& shape = collider->WorldShape();
  return Find(
      filter,
      [&](const Collider& other) { return other.object != collider && inside::Touch(shape, other.WorldShape()); },
      inside::IsOnScreen(*collider.operator->()));
}

std::vector<Hit> HitsOnWay(Vec from, Vec displacement, float radius, HitFilter filter) {
  from.z = displacement.z = 0;
  std::vector<Hit> hits;
  for (Ref<Collider> collider : Find(filter, [](const Collider&) { return true; }))
    if (auto meeting = inside::Meet(collider->WorldShape(), from, displacement, radius))
      hits.push_back({collider, from + displacement * meeting->share - meeting->normal * radius, meeting->normal,
                      Length(displacement) * meeting->share});
  std::ranges::sort(hits, {}, &Hit::distance);
  return hits;
}

}  // namespace engine
