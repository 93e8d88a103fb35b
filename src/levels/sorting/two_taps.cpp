#include "levels/sorting/two_taps.h"

#include "foundation/edges.h"
#include "levels/toolkit/touch/strokes.h"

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
    // An impatient player taps a busy part again. If the part has just been lifted, that tap must not lower it.
    if (waiting_.empty() && request.to == liftedLate_ && GameTime() - answeredAt_ < 0.4s) return;
    request.isRepeated = !waiting_.empty() && !waiting_.back().from && waiting_.back().to == request.to;
    if (request.isRepeated && waiting_.back().isRepeated) return;
  }
  waiting_.push_back(request);
}

// Handles swipes. A drag lifts its part at once if no other part is lifted. A short drag, or one that ends on the part
// where it began, counts as a tap on that part, unless it has lifted the part: the finger has only slipped.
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
    const Node to = !from || HasTapped(finger) ? from : PartAt(finger.position);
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
  liftedLate_ = {};
  if (!request.from) {
    onTap(request.to);
    if (request.time < GameTime()) liftedLate_ = getLifted(), answeredAt_ = GameTime();
    return;
  }
  if (getLifted() != request.from) {
    if (const Node other = getLifted()) onTap(other);
    onTap(request.from);
  }
  if (getLifted() == request.from && canReceive(request.to)) onTap(request.to);
}

// Players also tap slightly above a part, or slightly below one that is lifted or moving. Where this fits two parts,
// the first match counts.
Node TwoTaps::PartAt(Vec screenPoint) const {
  const Vec point = MainCamera()->ToWorld(screenPoint);
  const Node up = getLifted();
  auto hasMoved = [&](Node part) { return part == up || !isAtRest(part); };
  const Vec eighth(0, parts.Child(0).Get<Collider>()->Bounds().height / 8);
  if (const Node part = PartWithColliderAt(point)) return part;
  if (const Node rim = PartWithColliderAt(point - eighth)) return rim;
  if (const Node foot = liftsParts ? PartWithColliderAt(point + eighth) : Node(); foot && hasMoved(foot)) return foot;
  if (const Node part = PartWithColliderAt(point - eighth * 2)) return part;
  return up && WithSeenParts(up).Contains(point) ? up : Node();  // an object that was lifted out of a part
}

Node TwoTaps::PartWithColliderAt(Vec point) const {
  for (Node hit : CollidersAtWorldPoint(point)) {
    while (hit && hit.Parent() != parts) hit = hit.Parent();
    if (hit) return hit;
  }
  return {};
}
COMPONENT(TwoTaps);
