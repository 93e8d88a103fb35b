#include "levels/sorting/two_taps.h"

#include "foundation/edges.h"

void TwoTaps::EveryFrame(Seconds) {
  for (const Finger& finger : Fingers())
    if (const Node part = finger.isTap ? PartAt(finger.position) : Node()) Hear({.to = part});
  TakeDrags();
  while (const auto next = waiting_.Next([this](const Wish& wish) { return IsReady(wish); })) Answer(*next);
}

void TwoTaps::Hear(const Wish& wish) {
  if (wish.from) waiting_.Add(wish);
  else if (wish.to.Get<Collider>()->IsEnabled()) waiting_.AddOnce(wish);  // a guide may have closed the lifted one
}

// It lifts at once, unless something is lifted: then this may be the second tap, which slips.
void TwoTaps::TakeDrags() {
  for (const Finger& finger : Fingers()) {
    if (!finger.isSwiping) {
      drags_.erase(finger.index);  // of the touch before
      continue;
    }
    const auto [drag, isNew] = drags_.try_emplace(finger.index);
    auto& [from, hasLifted] = drag->second;
    if (isNew) {
      from = PartAt(finger.position - finger.swipe);
      hasLifted = from && waiting_.IsEmpty() && !lifted() && isAtRest(from);
      if (hasLifted) tap(from);
    }
    if (!finger.isLifted) continue;
    const Node to = from ? PartAt(finger.position) : Node();
    if (to && to != from) Hear({from, to});
    else if (to && !hasLifted) Hear({.to = from});
    drags_.erase(drag);
  }
}

bool TwoTaps::IsReady(const Wish& wish) const { return (!wish.from || isAtRest(wish.from)) && isAtRest(wish.to); }

// What is dragged where it isn't welcome stays lifted.
void TwoTaps::Answer(const Wish& wish) {
  if (!wish.from) return tap(wish.to);
  if (lifted() != wish.from) {
    if (const Node other = lifted()) tap(other);
    tap(wish.from);
  }
  if (lifted() == wish.from && isWelcome(wish.to)) tap(wish.to);
}

Node TwoTaps::PartAt(Vec point) const {
  for (Node hit : Pick(point)) {
    while (hit && hit.Parent() != parts) hit = hit.Parent();
    if (hit) return hit;
  }
  const Node up = lifted();  // what is lifted out of it hangs above it
  return up && WithSeenParts(up).Contains(MainCamera()->ToWorld(point)) ? up : Node();
}
COMPONENT(TwoTaps);
