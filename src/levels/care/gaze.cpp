#include "levels/care/gaze.h"

void Gaze::EveryFrame(Seconds passed) {
  constexpr float far = 20, quickness = 9;  // at so many reaches they look fully aside
  Vec way = watched_ && watched_.IsShown() ? object.Parent().ToLocal(watched_.Position()) - ahead_ : Vec();
  Vec wanted = ahead_ + way * (reach_ / std::max(Length(way), far * reach_));
  Vec now = object.LocalPosition();
  object.SetLocalPosition(now + (wanted - now) * (quickness * float(passed.count())));
}
COMPONENT(Gaze);
