#include "levels/sorting/drag_between.h"

void DragBetween::EveryFrame(Seconds) {
  for (const Finger& finger : Fingers()) {
    const Node from = finger.isSwiping ? PartAt(finger.position - finger.swipe) : Node();
    if (!from) continue;
    if (finger.isFirstSwipe) taken(from);
    const Node to = finger.isLifted ? PartAt(finger.position) : Node();
    if (to && to != from) given(from, to);
  }
}

Node DragBetween::PartAt(Vec point) const {
  for (Node hit : Pick(point)) {
    while (hit && hit.Parent() != parts) hit = hit.Parent();
    if (hit) return hit;
  }
  return {};
}
COMPONENT(DragBetween);
