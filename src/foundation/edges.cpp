#include "foundation/edges.h"

static Rect WithParts(Node thing) {
  Rect all = thing.Bounds();
  for (Node part : thing.Children()) all.Encapsulate(WithParts(part));
  return all;
}

Rect WithSeenParts(Node thing) {
  Rect all = thing.Bounds();
  for (Node part : thing.Children()) {
    const Rect other = part.IsShown() ? WithSeenParts(part) : Rect();
    if (all.width == 0) all = other;
    else if (other.width > 0) all.Encapsulate(other);
  }
  return all;
}

std::optional<Vec> PointWithin(Rect place, const std::function<bool(Vec)>& isRight) {
  constexpr float ways[] = {0, -0.15f, 0.15f, -0.3f, 0.3f, -0.42f, 0.42f};
  for (float y : ways)
    for (float x : ways)
      if (Vec point = place.Centre() + Vec(place.width * x, place.height * y); isRight(point)) return point;
  return {};
}

float BeyondLeftEdge(Node thing) {
  const Rect whole = WithParts(thing);
  return MainCamera()->View().x + thing.Position().x - whole.x - whole.width;
}

float BeyondRightEdge(Node thing) {
  const Rect view = MainCamera()->View();
  return view.x + view.width + thing.Position().x - WithParts(thing).x;
}

float BeyondNearerEdge(Node thing) {
  const bool isAtLeft = thing.Position().x <= MainCamera()->View().Centre().x;
  return isAtLeft ? BeyondLeftEdge(thing) : BeyondRightEdge(thing);
}
