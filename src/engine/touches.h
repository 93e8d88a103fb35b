// What the player's fingers do on the scene.
#ifndef ENGINE_TOUCHES_H
#define ENGINE_TOUCHES_H

#include "engine/node.h"

namespace engine {

// A finger, in pixels of the logical screen. One that goes down on a button belongs to the button.
struct Finger {
  int index = 0;
  std::uint64_t number = 0;  // of this touch: higher than those of all touches before it
  Node on;                   // the topmost object with a collider where the finger went down, if any
  Vec position;
  Vec delta;                  // its way since the last frame
  Vec swipe;                  // its way since it went down
  bool isSwiping = false;     // it has moved by more than a tap may,
  bool isFirstSwipe = false;  // just now
  bool isResting = false;     // it hasn't moved for a while, as a thumb that holds the tablet
  bool isAlone = true;        // no other is on the move
  bool isOverUI = false;      // now
  bool isNew = false;         // it has gone down in this frame, and is still there
  bool isLifted = false;      // in this frame
  bool isTap = false;         // with that it has tapped: it has never swiped. Each of two thumbs may
  bool isUsed = false;        // a component has called UseFinger() for this touch
  Vec WorldPoint(float z = 0) const;
};

// What the player does next. It has to begin during the wait; a tap only has to end in it.
//
// Tapped(thing) waits for a tap on the thing or a part of it, and brings the part: the direct child of the thing that
// was hit, itself or through something below it. Where no part was hit, it brings the thing. A thing without any
// collider gets boxes around its pictures. Tapped() waits for a tap anywhere, and brings what was hit, if anything.
Answer<Node> Tapped(Node within = {});
Sequence Pinched();  // brings two fingers closer together

// For whoever looks at the fingers in every frame. One that is lifted is still there in that frame.
std::vector<Finger> Fingers();
std::vector<Finger> Fingers(int count);  // none unless there are exactly so many
std::optional<Finger> ActingFinger();    // the one that does something, while others rest
std::vector<Finger> AllFingers();        // also those that went down on a button
std::uint64_t FingersSoFar();            // that have ever gone down
std::uint64_t LastUsedTouch();           // the highest number of a touch that a component has used

Lasting DisableTouches();  // as long as it is kept

}  // namespace engine
#endif
