// What the parts of a claw machine tell each other, and its controls tell them.
#ifndef LEVELS_ARCADE_CATCH_DOLL_CLAW_EVENTS_H
#define LEVELS_ARCADE_CATCH_DOLL_CLAW_EVENTS_H

namespace Catch {

enum class EventType {
  TryGrab,          // the button is pressed
  GrabBegin,        // the fingers open,
  GrabMoveBegin,    // the claw goes down,
  GrabMoveEnd,      // it is there, and closes
  GrabCheck,        // will it hold?
  HoldGrabBubble,   // brings the balls that can't slip any more
  CheckGrabProp,    // it is back at the top: what is in it?
  GetGrabProp,      // brings the answer
  ClaimGrabProp,    // the player gets that
  BackToInitState,  // the try is over
  MoveLeftBegin,
  MoveLeftEnd,
  MoveRightBegin,
  MoveRightEnd,
  MoveUpNow,           // walls on both sides
  ClawEmergeBegin,     // the claw pushes nothing,
  ClawEmergeEnd,       // and is solid again
  ClawCheck,           // brings the kind of the part that has touched something
  ClawHold,            // the fingers freeze
  ClawClose,           // their tips have met
  ClawRelease,         // they go slack,
  ClawClamp,           // or hold tight
  UpdatePropUI,        // brings a prize that was won
  OpenAdsTip,          // another try is offered,
  AdsRewardClaimOver,  // and taken
  EffectDestroy,       // the stars of a catch have gone
  BubbleSpawnBegin,
  BubbleSpawnFinish,
  CloseClawMachine
};

}  // namespace Catch

#endif
