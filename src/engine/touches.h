// Touch input: the fingers on the screen, and functions that wait for a tap or a pinch.
#ifndef ENGINE_TOUCHES_H
#define ENGINE_TOUCHES_H

#include "engine/node.h"

namespace engine {

// One touch, from the press until the finger is lifted, in pixels of the logical screen.
struct Finger {
  int index = 0;
  std::uint64_t number = 0;  // id of this touch; later touches have higher numbers
  Node on;                   // topmost node with a collider where the finger went down; may be empty
  Vec position;
  Vec delta;                  // movement since the last frame
  Vec swipe;                  // movement since the finger went down
  bool isSwiping = false;     // has moved further than a tap may; stays true
  bool isFirstSwipe = false;  // isSwiping became true in this frame
  bool isResting = false;     // has hardly moved for a while, like a thumb that holds the tablet
  bool isAlone = true;        // no other finger is moving
  bool isOverUI = false;      // is over a button now
  bool isNew = false;         // went down in this frame, and is still down
  bool isLifted = false;      // was lifted in this frame
  bool isTap = false;         // was lifted in this frame, and has never swiped; other fingers may be down
  bool isUsed = false;        // a component has called UseFinger() for this touch
  Vec WorldPoint(float z = 0) const;
};

// Functions that wait for the player's next tap or pinch. A tap counts even if the finger went down before the wait.
//
// Tapped(node) waits for a tap on the node or any of its descendants. It returns the node's direct child that was hit
// or that contains the hit descendant, or the node itself if only its own collider was hit. If neither the node nor any
// descendant has a collider, each of their images gets a box collider. Tapped() waits for a tap anywhere, and returns
// the topmost node there, if any.
Answer<Node> Tapped(Node within = {});
Sequence Pinched();  // waits until two fingers move closer together

// The current touches on the scene, for code that checks them in every frame. A finger is still listed in the frame in
// which it is lifted.
std::vector<Finger> Fingers();
std::vector<Finger> Fingers(int count);  // empty unless there are exactly `count`
std::optional<Finger> ActingFinger();    // a moving finger, else one that isn't resting, else the newest one
std::vector<Finger> AllFingers();        // includes those that went down on a button
std::uint64_t FingersSoFar();            // number of touches since the program started
std::uint64_t LastUsedTouch();           // highest Finger::number for which a component has called UseFinger()

// Ends the touches on the scene, and ignores new ones until the handle is destroyed. Buttons still work.
Lasting DisableTouches();

}  // namespace engine
#endif
