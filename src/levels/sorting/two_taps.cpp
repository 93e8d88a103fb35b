#include "levels/sorting/two_taps.h"

#include "foundation/edges.h"

void TwoTaps::EveryFrame(Seconds) {
  for (const Finger& finger : Fingers())
    if (const Node part = finger.isTap ? PartAt(finger.position) : Node()) Enqueue({.to = part});
  TakeDrags();
  while (!waiting_.empty() && IsReady(waiting_.front())) AnswerNext();
}

void TwoTaps::AnswerAll() {
  while (!waiting_.empty()) AnswerNext();
}

void TwoTaps::Enqueue(Request request) {
  constexpr size_t most = 48;  // limits the backlog: frantic tapping must not be played back for minutes
  if (waiting_.size() == most) return;
  if (!request.from) {
    if (!request.to.Get<Collider>()->IsEnabled()) return;  // a lifted part that a guide has disabled
    request.isRepeated = !waiting_.empty() && !waiting_.back().from && waiting_.back().to == request.to;
    if (request.isRepeated && waiting_.back().isRepeated) return;
  }
  waiting_.push_back(request);
}

// Handles swipes. A drag lifts its part at once if no other part is lifted. A drag that ends on the part where it
// began, and hasn't lifted that part, counts as a tap: the finger has only slipped.
void TwoTaps::TakeDrags() {
  for (const Finger& finger : Fingers()) {
    if (!finger.isSwiping) {
      drags_.erase(finger.index);  // left over from this finger's last touch
      continue;
    }
    const auto [drag, isNew] = drags_.try_emplace(finger.index);
    auto& [from, hasLifted] = drag->second;
    if (isNew) {
      from = PartAt(finger.position - finger.swipe);
      hasLifted = from && waiting_.empty() && !getLifted() && isAtRest(from);
      if (hasLifted) onTap(from);
    }
    if (!finger.isLifted) continue;
    const Node to = from ? PartAt(finger.position) : Node();
    if (to && to != from) Enqueue({from, to});
    else if (to && !hasLifted) Enqueue({.to = from});
    drags_.erase(drag);
  }
}

bool TwoTaps::IsReady(const Request& request) const {
  return (!request.from || isAtRest(request.from)) && isAtRest(request.to);
}

// Answers the oldest tap or drag. A repeated tap on a part only counts if nothing is lifted and another tap follows;
// otherwise the player was just impatient. If the target of a drag can't receive the part, the part stays lifted.
void TwoTaps::AnswerNext() {
  const Request request = waiting_.front();
  waiting_.pop_front();
  if (request.isRepeated && (getLifted() || waiting_.empty())) return;
  if (!request.from) return onTap(request.to);
  if (getLifted() != request.from) {
    if (const Node other = getLifted()) onTap(other);
    onTap(request.from);
  }
  if (getLifted() == request.from && canReceive(request.to)) onTap(request.to);
}

// The touch area of a part extends upwards by a quarter of its height, where no other part is.
Node TwoTaps::PartAt(Vec screenPoint) const {
  const Vec point = MainCamera()->ToWorld(screenPoint);
  const Vec quarter(0, parts.Child(0).Get<Collider>()->Bounds().height / 4);
  for (Vec place : {point, point - quarter})
    for (Node hit : CollidersAtWorldPoint(place)) {
      while (hit && hit.Parent() != parts) hit = hit.Parent();
      if (hit) return hit;
    }
  const Node up = getLifted();  // an object that was lifted out of a part hangs above that part
  return up && WithSeenParts(up).Contains(point) ? up : Node();
}
COMPONENT(TwoTaps);
