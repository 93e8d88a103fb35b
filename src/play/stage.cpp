/*
 * Finds nodes by path, and works out where they appear on the screen and where a finger can reach
 * them. Positions go from world space through a camera to screen pixels, whose y grows upwards.
 * Widgets are treated apart from nodes with colliders, since a widget at a point rules out the
 * level behind it. WhereToTouch joins the parts: it takes a node's area, clips it to the screen
 * and tests points in it with WidgetAt and HitsAt.
 */
#include "play/stage.h"

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/objects/object.h"
#include "engine/space.h"
#include "engine/touch/colliders.h"
#include "engine/touch/fingers.h"
#include "engine/toy.h"
#include "engine/ui.h"
#include "engine/widgets/area.h"
#include "foundation/edges.h"

namespace play {

using inside::Object;

namespace {

// A name matches at any depth, a number or "last" only a direct child: "Board/0" takes the first
// child of every Board. The search for a name also goes on below a match with the whole path, so
// nested nodes of the same name are found, parents before their descendants.
void FindBelow(Object& above, std::string_view path, std::vector<Node>& found) {
  std::string_view name = path.substr(0, path.find('/'));
  std::string_view rest = path.substr(std::min(path.size(), name.size() + 1));
  bool isPlace = !name.empty() && name.find_first_not_of("0123456789") == name.npos;
  size_t place = isPlace ? std::stoul(std::string(name)) : 0;
  // Without children the subtraction wraps around, but then the loop doesn't run.
  if (name == "last") isPlace = true, place = above.children.size() - 1;
  for (size_t i = 0; i < above.children.size(); i++) {
    Object& child = *above.children[i];
    if (isPlace ? i == place : child.name == name)
      rest.empty() ? found.push_back(child.Handle()) : FindBelow(child, rest, found);
    if (!isPlace) FindBelow(child, path, found);
  }
}

void Add(Rect place, std::optional<Rect>& all) {
  if (all) all->Encapsulate(place);
  else all = place;
}

Rect Around(Ref<Camera> camera, std::span<const Vec> worldPoints) {
  std::optional<Rect> all;
  for (Vec point : worldPoints) {
    Vec seen = camera->ToScreen(point);
    Add({seen.x, seen.y, 0, 0}, all);
  }
  return *all;
}

// The screen area of a rectangle in world space, at the node's depth
Rect OnScreen(Node node, Rect world) {
  float left = world.x, right = world.x + world.width, low = world.y, high = world.y + world.height;
  float z = node.Position().z;
  const Vec corners[] = {{left, low, z}, {right, low, z}, {left, high, z}, {right, high, z}};
  return Around(CameraOf(node), corners);
}

Rect PlaceOfCollider(Ref<Collider> collider) {
  if (auto* inSpace = dynamic_cast<Collider3D*>(collider.operator->())) return Around(MainCamera(), inSpace->Corners());
  return OnScreen(collider, collider->Bounds());
}

void AddPictures(Object& node, std::optional<Rect>& all) {
  if (!node.isShown) return;
  if (node.sprite || !node.drawables.empty()) Add(ScreenRectOfPicture(node.Handle()), all);
  for (Object* child : node.children) AddPictures(*child, all);
}

// Without an overlap, a side comes out negative: for 0 to 10 and 20 to 30, x is 20 and the width
// 10 - 20 = -10. FindPoint relies on this to reject areas outside the screen.
Rect Within(Rect a, Rect b) {
  float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

std::optional<Vec> FindPoint(Rect place, const std::function<bool(Vec)>& isRight) {
  place = Within(place, Screen());
  return place.width > 0 && place.height > 0 ? PointWithin(place, isRight) : std::nullopt;
}

std::vector<Ref<Collider>> CollidersOf(Node node) {
  auto colliders = node.All<Collider>();
  std::erase_if(colliders, [](const Ref<Collider>& collider) { return !collider.IsShown() || !collider->IsEnabled(); });
  // A node without usable colliders of its own is touched through one above it. That one isn't
  // checked for being enabled here, so WhereToTouch does it.
  if (Ref<Collider> above = node.GetInParents<Collider>(); colliders.empty() && above) colliders.push_back(above);
  return colliders;
}

// The colliders at a point, without the invisible walls of 3D levels, which cover nothing. Only walls that are in
// `meant` are kept.
std::vector<Ref<Collider>> HitsAt(Vec point, const std::vector<Ref<Collider>>& meant = {}) {
  std::vector<Ref<Collider>> hits = CollidersAt(point);
  std::erase_if(hits, [&](Ref<Collider> hit) {
    return hit.Get<Collider3D>() && hit.All<Toy>().empty() && !std::ranges::count(meant, hit);
  });
  return hits;
}

}  // namespace

Node Find(std::string_view path) {
  const std::vector<Node> found = FindAll(path);
  auto shown = std::ranges::find_if(found, [](Node node) { return Object::Must(node).isShown; });
  if (shown != found.end()) return *shown;
  return found.empty() ? Node() : found[0];
}

std::vector<Node> FindAll(std::string_view path) {
  std::vector<Node> found;
  FindBelow(*inside::RootObject(), path, found);
  return found;
}

Rect ScreenRectOfPicture(Node node) {
  Ref<Camera> camera = CameraOf(node);
  return camera->Is3D() ? camera->OnScreen(node) : OnScreen(node, node.Bounds());
}

// Tries three sources in turn: the area of a widget, the pictures of visible nodes, and, if there
// are none, an empty rectangle at the node's origin, in which FindPoint finds nothing.
Rect ScreenRectOf(Node node) {
  Object& object = Object::Must(node);
  if (Rect area = inside::AreaWithAllBelow(object); object.isOnScreen && area.width > 0) {
    Vec low = node.ToWorld({area.x, area.y}), high = node.ToWorld({area.x + area.width, area.y + area.height});
    return OnScreen(node, {low.x, low.y, high.x - low.x, high.y - low.y});
  }
  std::optional<Rect> all;
  AddPictures(object, all);
  return all.value_or(Rect::Around(ScreenPointOf(node), {}));
}

// The area of the node's own image. For a board, which has no image: the area of everything on it that can be touched.
// For any other group: the area of everything that is visible in it.
Rect TileRectOf(Node node) {
  Rect place = MainCamera()->Is3D() ? ScreenRectOf(node) : MainCamera()->OnScreen(node);
  if (place.width > 0) return place;
  for (Node part : node.Children())
    if (auto touched = part.Get<Collider>()) place.Encapsulate(PlaceOfCollider(touched));
    else if (part.Get<Toy>()) place.Encapsulate(MainCamera()->OnScreen(part));
  return place.width > 0 ? place : ScreenRectOf(node);
}

Vec ScreenPointOf(Node node) {
  Vec point = CameraOf(node)->ToScreen(node.Position());
  return {point.x, point.y};
}

Vec WorldToScreen(Vec world) {
  Vec point = MainCamera()->ToScreen(world);
  return {point.x, point.y};
}

Node WidgetAt(Vec point) { return inside::widgets ? inside::widgets->At(point) : Node(); }

// Climbs until it meets the other node or runs out of parents. If the other node is empty, the
// result is false, which WhereToTouch needs for points without a widget.
bool IsBelow(Node node, Node above) {
  while (node && node != above) node = node.Parent();
  return bool(node);
}

// For a widget, a point counts if the touch there goes to the node or to one above it, so a label
// in a button can be touched through the button.
std::optional<Vec> WhereToTouch(Node node, bool evenIfCovered) {
  Object& object = Object::Must(node);
  if (object.isOnScreen)
    return FindPoint(ScreenRectOf(node), [&](Vec point) { return IsBelow(node, WidgetAt(point)); });

  std::vector<Ref<Collider>> colliders = CollidersOf(node);
  // The first pass wants both the first hit and the first visible hit to be the node's; if no
  // point passes, the second settles for the first hit alone. With evenIfCovered, any place among
  // the hits will do, but a widget still rules a point out.
  for (bool isSure : {true, false})
    for (Ref<Collider> collider : colliders) {
      if (!collider->IsEnabled()) continue;
      auto isHit = [&](Vec point) {
        if (WidgetAt(point)) return false;
        std::vector<Ref<Collider>> hits = HitsAt(point, colliders);
        if (evenIfCovered) return std::ranges::count(hits, collider) > 0;
        return !hits.empty() && std::ranges::count(colliders, hits[0]) > 0 &&
               (!isSure || std::ranges::count(colliders, FirstVisible(hits, point)) > 0);
      };
      if (auto point = FindPoint(PlaceOfCollider(collider), isHit)) return point;
    }
  if (!colliders.empty() || !evenIfCovered) return {};
  return FindPoint(ScreenRectOf(node), [](Vec point) { return !WidgetAt(point); });
}

// Walks 6 pixels right and 6 down at a time, and returns the last point before a miss. From (100,
// 200), with hits at (106, 194) and (112, 188) but not at (118, 182), it returns (112, 188). The
// screen check ends the walk on very large nodes.
Vec RimOf(Node node, Vec within) {
  const std::vector<Ref<Collider>> colliders = CollidersOf(node);
  const Vec step(6, -6);
  auto isTouched = [&](Vec point) {
    return Screen().Contains(point) && !WidgetAt(point) &&
           std::ranges::count(colliders, FirstVisible(HitsAt(point, colliders), point)) > 0;
  };
  while (isTouched(within + step)) within += step;
  return within;
}

std::string WhatIsAbove(Node node) {
  Vec middle = ScreenRectOf(node).Centre();
  if (!Screen().Contains(middle)) return "it is off-screen";
  if (Node widget = WidgetAt(middle)) return widget.Name() + " covers it";
  std::vector<Ref<Collider>> hits = HitsAt(middle);
  return hits.empty() ? "it has no collider there" : hits[0].Name() + " covers it";
}

// Shown texts "3" and "left" give "3 left"; without any, the result is empty.
std::string TextOf(Node node) {
  std::string all;
  for (Ref<Text> text : node.All<Text>())
    if (text.IsShown()) all += (all.empty() ? "" : " ") + text->String();
  return all;
}

}  // namespace play
