// The events of a claw machine. Its controls and its parts send them to each other.
#ifndef LEVELS_ARCADE_CATCH_DOLL_CLAW_EVENTS_H
#define LEVELS_ARCADE_CATCH_DOLL_CLAW_EVENTS_H

namespace Catch {

enum class EventType {
  TryGrab,          // the player has pressed the button
  GrabBegin,        // the fingers open
  GrabMoveBegin,    // the claw goes down
  GrabMoveEnd,      // the claw has reached the bottom, and closes
  GrabCheck,        // decides whether the claw holds its catch
  HoldGrabBubble,   // sent with the balls that are fixed to the claw from now on
  CheckGrabProp,    // the claw is back at the top, and checks what it holds
  GetGrabProp,      // sent with the balls that are in the claw
  ClaimGrabProp,    // the player gets the balls that are in the claw
  BackToInitState,  // the try is over
  MoveLeftBegin,
  MoveLeftEnd,
  MoveRightBegin,
  MoveRightEnd,
  MoveUpNow,           // both fingers touch a wall, so the claw stops going down
  ClawEmergeBegin,     // the claw's colliders are disabled
  ClawEmergeEnd,       // the claw's colliders are enabled again
  ClawCheck,           // sent with the kind of the part that has touched something
  ClawHold,            // the fingers freeze
  ClawClose,           // the fingertips have met
  ClawRelease,         // the fingers go slack, and lose their catch
  ClawClamp,           // the fingers hold tight
  UpdatePropUI,        // sent with a prize that was won
  OpenAdsTip,          // offers another try for an ad
  AdsRewardClaimOver,  // the player has got the try for the ad
  EffectDestroy,       // the stars of a catch have disappeared
  BubbleSpawnBegin,
  BubbleSpawnFinish,
  CloseClawMachine
};

}  // namespace Catch

#endif
