// Touches on the scene: taps, pinches, and the state of each finger.
#ifndef ENGINE_TOUCHES_H
#define ENGINE_TOUCHES_H

#include "engine/node.h"

namespace engine {

// The state of a finger in this frame. Positions are in logical screen pixels. A finger that goes down on a button
// belongs to the button, and doesn't touch the scene.
struct Finger {
  int index = 0;
  std::uint64_t number = 0;  // identifies the touch; higher than those of all earlier touches
  Node on;                   // the topmost object with a collider where the finger went down, if any
  Vec position;
  Vec delta;                  // movement since the last frame
  Vec swipe;                  // movement since it went down
  bool isSwiping = false;     // it has moved further than a tap may
  bool isFirstSwipe = false;  // isSwiping has become true in this frame
  bool isResting = false;     // it hasn't moved for a while, like a thumb that holds the tablet
  bool isAlone = true;        // no other finger is moving
  bool isOverUI = false;      // it is on a button or the like at the moment
  bool isNew = false;         // it went down in this frame, and is still down
  bool isLifted = false;      // it was lifted in this frame
  bool isTap = false;         // it was lifted now without ever swiping; several fingers can tap at the same time
  bool isUsed = false;        // a component has called UseFinger() for this touch
  Vec WorldPoint(float z = 0) const;
};

// These wait for the player's next gesture. A finger that is already down can complete it, too.
//
// Tapped(node) waits for a tap on the node or its descendants. It returns the direct child that was hit or that
// contains what was hit, or else the node itself. If there is no collider, it first adds box colliders around the
// images. Tapped() waits for a tap anywhere, and returns the topmost node there, or an empty one.
Answer<Node> Tapped(Node within = {});
Sequence Pinched();  // two fingers move closer together

// All fingers that are touching the scene, for code that checks them in every frame. A lifted finger is included in the
// frame in which it was lifted.
std::vector<Finger> Fingers();
std::vector<Finger> Fingers(int count);  // empty unless there are exactly this many
std::optional<Finger> ActingFinger();    // the one that is moving, while others may rest; empty if no finger is down
std::vector<Finger> AllFingers();        // also those that went down on a button
std::uint64_t FingersSoFar();            // how many times a finger has gone down since the start
std::uint64_t LastUsedTouch();           // the highest Finger::number of a touch that a component has used

Lasting DisableTouches();  // The scene gets no touches until the handle is destroyed. Buttons still work.

}  // namespace engine
#endif
