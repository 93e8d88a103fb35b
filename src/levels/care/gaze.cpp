#include "levels/care/gaze.h"

void Gaze::EveryFrame(Seconds passed) {
  // The pupils reach their largest offset, `reach_`, once the target is `far` times as far away.
  constexpr float far = 20, quickness = 9;
  std::optional<Vec> sight = Sight();
  Vec way = sight ? object.Parent().ToLocal(*sight) - ahead_ : Vec();
  Vec wanted = ahead_ + way * (reach_ / std::max(Length(way), far * reach_));
  Vec now = object.LocalPosition();
  object.SetLocalPosition(now + (wanted - now) * (quickness * float(passed.count())));
}

std::optional<Vec> Gaze::Sight() const {
  if (watched_ && watched_.IsShown()) return watched_.Position();
  if (watchesFinger_)
    if (std::optional<Finger> finger = ActingFinger()) return finger->WorldPoint();
  return {};
}
COMPONENT(Gaze);
