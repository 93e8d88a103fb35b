// Steers a claw machine with two buttons. Over a level there is also a stick, see claw_controls.cpp.
#ifndef LEVELS_ARCADE_CATCH_DOLL_STEERING_H
#define LEVELS_ARCADE_CATCH_DOLL_STEERING_H

#include "levels/arcade/CatchDoll/event_center.h"
#include "ui/widgets/buttons.h"

namespace Catch {

inline void SteerWith(Ref<HoldButton> left, Ref<HoldButton> right) {
  using enum EventType;
  left->OnHold([](bool isHeld) { EventCenter::BroadcastEvent(isHeld ? MoveLeftBegin : MoveLeftEnd); });
  right->OnHold([](bool isHeld) { EventCenter::BroadcastEvent(isHeld ? MoveRightBegin : MoveRightEnd); });
}

}  // namespace Catch

#endif
