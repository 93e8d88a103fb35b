/*
 * Measures nodes with all their children, tries out points in a rectangle, and computes the x at
 * which a node just leaves the camera's view.
 */
#include "foundation/edges.h"

static Rect WithParts(Node node) {
  Rect all = node.Bounds();
  for (Node part : node.Children()) all.Encapsulate(WithParts(part));
  return all;
}

Rect WithSeenParts(Node node) {
  Rect all = node.Bounds();
  for (Node part : node.Children()) {
    // A width of 0 marks an empty rectangle. Without these checks, a hidden part or a node with no
    // bounds of its own would be united with the rest as if it covered something.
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

float BeyondLeftEdge(Node node) {
  const Rect whole = WithParts(node);
  // With the view at x = 0, the node at 2 and its right edge at 3, this gives -1, which puts that
  // edge at 0.
  return MainCamera()->View().x + node.Position().x - whole.x - whole.width;
}

float BeyondRightEdge(Node node) {
  const Rect view = MainCamera()->View();
  return view.x + view.width + node.Position().x - WithParts(node).x;
}

float BeyondNearerEdge(Node node) {
  const bool isAtLeft = node.Position().x <= MainCamera()->View().Centre().x;
  return isAtLeft ? BeyondLeftEdge(node) : BeyondRightEdge(node);
}
