#include "levels/sorting/drag_between.h"

void DragBetween::EveryFrame(Seconds) {
  for (const Finger& finger : Fingers()) {
    if (!finger.isFirstSwipe && !(finger.isSwiping && finger.isLifted)) continue;
    const Node from = PartAt(finger.position - finger.swipe);
    if (!from) continue;
    if (finger.isFirstSwipe) Take(from);
    const Node to = finger.isLifted ? PartAt(finger.position) : Node();
    if (to && to != from) Give(from, to);
  }
}

void DragBetween::Take(Node from) {
  if (lifted() == from || waiting()) return;
  if (const Node other = lifted()) tap(other);
  tap(from);
}

// Where it isn't welcome, it stays lifted.
void DragBetween::Give(Node from, Node to) {
  const Node last = waiting();
  const bool isLifted = !last && lifted() == from;
  if (isLifted ? isWelcome(to) : last == from) tap(to);
}

Node DragBetween::PartAt(Vec point) const {
  for (Node hit : Pick(point)) {
    while (hit && hit.Parent() != parts) hit = hit.Parent();
    if (hit) return hit;
  }
  return {};
}
COMPONENT(DragBetween);
