// An earlier version of the shield, which only follows a finger that touches it.
#ifndef STOCK_PUZZLES_EARLIER_SHIELD_H
#define STOCK_PUZZLES_EARLIER_SHIELD_H

#include "puzzles/rise_up/shield.h"

namespace RiseUp {

class DefendBallonDragScript : public CirleDragScript {
 public:
  void Init(Callback<> entered = {});

 private:
  Ref<Body> BodyFor(const Finger&) override;
};

}  // namespace RiseUp
#endif
