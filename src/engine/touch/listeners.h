// Passes touches on to components that have called EnableTouchInput, and to coroutines that await a tap or a pinch.
#ifndef ENGINE_TOUCH_LISTENERS_H
#define ENGINE_TOUCH_LISTENERS_H

#include "engine/component.h"
#include "engine/touches.h"

namespace engine::inside {

// A component follows one finger at a time, from its press until it is lifted. If that finger only rests, another
// active finger takes over; the resting one is followed again when it moves.
void TellDown(const Finger&);
void TellUpdate(const Finger&);
void TellUp(const Finger&);
void LetOthersCome();  // called after each frame's touches: free components begin to follow fingers that had to wait
void TakeFinger(const Component&);  // ends the component's touch, as if the finger was lifted
void ForgetGoneListeners();         // called before destroyed components are freed

void Follow(const Component&, const Finger&);  // makes the component follow this finger; none if its number is 0

struct Touch {
  Finger press, now;       // the finger as it went down or last rested, and its present state
  bool isOnThing = false;  // went down on a node that is still visible, so the touch counts even if the finger rests
};
std::vector<Touch> TouchesOfScene(EarlyFingers);
void MarkAsUsed(std::uint64_t number);
Finger AsPressed(Finger);  // returns the finger as if it had just gone down at its present position

void GiveTap(const Finger&);
void GivePinch();  // resumes the coroutines that await a pinch, if two fingers are pinching
void EndWaitsForDestroyedNodes();

}  // namespace engine::inside
#endif
