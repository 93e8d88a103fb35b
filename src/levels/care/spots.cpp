#include "levels/care/spots.h"

#include "levels/toolkit/guide/reminder.h"

Answer<int> Spots::Chosen(Ref<Tool> tool, std::vector<Node> left) {
  const Lasting current = tool->MakeCurrent(),
                reminder = Remind([=] { return NextMove{tool, left[0].Position() - tool.Position()}; });
  tool_ = tool;
  constexpr Seconds rest = 0.15s;
  std::optional<Seconds> movedAt;
  for (Vec last = tool.Position();; co_await NextFrame) {
    if (std::ranges::any_of(Fingers(), [](const Finger& finger) { return finger.isLifted && !finger.isTap; }))
      chosen_.push_back(tool->FindWhereLetGo(tool, [&] {
        const Node spot = At(tool.Position(), reachOfTool_);
        return std::ranges::count(left, spot) > 0 ? spot : Node();
      }));
    const Vec place = tool.Position();
    if (std::exchange(last, place) != place && std::ranges::any_of(Fingers(), &Finger::isSwiping)) {
      movedAt = GameTime();
      chosen_.push_back(At(place, reachOfTool_ / 2));  // a smaller reach, as the moving tool may only pass this spot
    } else if (movedAt && GameTime() - *movedAt > rest) {
      movedAt.reset();
      chosen_.push_back(At(place, reachOfTool_));
    }
    for (; !chosen_.empty(); chosen_.pop_front())
      if (const auto one = std::ranges::find(left, chosen_.front()); one != left.end())
        co_return int(one - left.begin());
  }
}

void Spots::EveryFrame(Seconds) {
  constexpr float reachOfFinger = 0.35;
  for (const Finger& finger : Fingers())
    if (finger.isTap) chosen_.push_back(At(finger.WorldPoint(), reachOfFinger));
  if (tool_) NoteStrokes();
}

// While the tool is busy with a spot, a drag chooses the next spot as if the tool had followed the finger. A pinch
// doesn't count.
void Spots::NoteStrokes() {
  const std::vector<Finger> fingers = Fingers();
  const auto moving = std::ranges::count(fingers, false, &Finger::isResting);
  isPinching_ = moving > 1 || (isPinching_ && moving > 0);
  for (const Finger& finger : fingers) {
    if (finger.isNew || tool_->IsCurrent()) grip_ = tool_.Position() - finger.WorldPoint();
    else if (finger.isLifted && !finger.isTap && !isPinching_ && tool_.IsShown())
      chosen_.push_back(At(finger.WorldPoint() + grip_, reachOfTool_));
  }
}

Node Spots::At(Vec place, float reach) const {
  const auto farFrom = [=](Node spot) { return Length(spot.Position() - place); };
  const std::vector<Node> all = object.Children();
  const Node nearest = *std::ranges::min_element(all, {}, farFrom);
  return farFrom(nearest) < reach ? nearest : Node();
}
COMPONENT(Spots);
