/*
 * Runs the base class's setup before it calls entered, and looks for a body under the finger by
 * shieldName.
 */
#include "stock/puzzles/earlier_shield.h"

namespace RiseUp {

void DefendBallonDragScript::Init(Callback<> entered) {
  CirleDragScript::Init();
  entered();
}

Ref<Body> DefendBallonDragScript::BodyFor(const Finger& finger) {
  return First<Body>(CollidersAt(finger.position, {.nameContains = shieldName}));
}
COMPONENT(DefendBallonDragScript);

}  // namespace RiseUp
