#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/objects/component_state.h"
#include "engine/paint/picture.h"
#include "engine/space.h"
#include "engine/touch/colliders.h"
#include "engine/touch/outline.h"
#include "engine/touches.h"

namespace engine {

using inside::ComponentState;
using inside::Object;
using inside::Sprite;

bool inside::IsAmong(const Collider& collider, const HitFilter& filter) {
  Node node = collider.object;
  return (filter.triggers || !collider.IsTrigger()) && node != filter.except &&
         (filter.nameContains.empty() || node.NameContains(filter.nameContains)) &&
         (filter.objectLayer.empty() || node.ObjectLayer() == filter.objectLayer);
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

bool HasPicture(const Object& node) { return node.isShown && inside::PictureOf(node).width > 0; }

const Object* FirstPicture(const Object& node) {
  if (HasPicture(node)) return &node;
  for (const Object* part : node.children)
    if (const Object* found = FirstPicture(*part)) return found;
  return nullptr;
}

// The node whose image decides the draw order of a collider: the collider's node, else its first descendant with an
// image, else the nearest parent with one.
const Object* LiesWith(const Object& node) {
  if (const Object* picture = FirstPicture(node)) return picture;
  const Object* above = node.parent;
  while (above && !HasPicture(*above)) above = above->parent;
  return above ? above : &node;
}

std::vector<Ref<Collider>> TopmostFirst(std::vector<Ref<Collider>> nodes) {
  if (nodes.size() < 2) return nodes;
  struct Place {
    const Object *picture, *node;
    Ref<Collider> collider;
    size_t pictureRank = 0, rank = 0;
  };
  std::vector<Place> places;
  for (Ref<Collider> node : nodes) places.push_back({LiesWith(*Object::Of(node)), Object::Of(node), node});
  size_t rank = 0;
  for (const Object* drawn : inside::BackToFront()) {
    rank++;
    for (Place& place : places) {
      if (place.picture == drawn) place.pictureRank = rank;
      if (place.node == drawn) place.rank = rank;
    }
  }
  auto rankOf = [](const Place& place) { return std::pair(place.pictureRank, place.rank); };
  std::ranges::sort(places, std::greater(), rankOf);
  std::ranges::transform(places, nodes.begin(), &Place::collider);
  return nodes;
}

bool HasPixelAt(const Sprite& picture, Vec point) {
  const Rect area = picture.Area();
  if (!area.Contains(point)) return false;
  const auto shape = inside::ShapeOf(picture);
  auto texel = [](float fraction, int count) { return std::min(int(fraction * float(count)), count - 1); };
  const int column = texel((point.x - area.x) / area.width, shape->width);
  const int row = texel((area.y + area.height - point.y) / area.height, shape->height);
  return !shape->alpha.empty() && shape->alpha[size_t(row) * shape->width + column] >= shape->inside;
}

bool IsSeenAt(Node node, Vec worldPoint) {
  const Object& object = Object::Must(node);
  return object.isShown &&
         ((object.sprite && HasPixelAt(*object.sprite, node.ToLocal(worldPoint))) ||
          std::ranges::any_of(node.Children(), [=](Node part) { return IsSeenAt(part, worldPoint); }));
}

}  // namespace

Vec Finger::WorldPoint(float z) const { return Sight(MainCamera(), position).At(z); }

// ---- Hit tests

std::vector<Ref<Collider>> CollidersAt(Vec screenPoint, HitFilter filter) {
  auto pickThrough = [&](Ref<Camera> camera, bool isOnScreen) {
    Sight sight(camera, screenPoint);
    auto isSeen = [&](const Collider& collider) {
      return collider.Contains(sight.At(ComponentState::Of(&collider).object->World().origin.z));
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
      hits.push_back({collider, from + displacement * meeting->fraction - meeting->normal * radius, meeting->normal,
                      Length(displacement) * meeting->fraction});
  std::ranges::sort(hits, {}, &Hit::distance);
  return hits;
}

}  // namespace engine
