// Who hears of fingers: components that listen, and functions that wait.
#ifndef ENGINE_TOUCH_LISTENERS_H
#define ENGINE_TOUCH_LISTENERS_H

#include "engine/component.h"
#include "engine/touches.h"

namespace engine::inside {

// A component follows the first finger that goes down, until it hears of its lifting. One that rests gives way to
// another that does something, and comes back with its next move.
void TellDown(const Finger&);
void TellUpdate(const Finger&);
void TellUp(const Finger&);
void LetOthersCome();  // at the end of each frame's touches: those that went down while another was at work
void TakeFinger(const Component&);  // it goes to rest: for it the finger is lifted
void ForgetGoneListeners();         // before they are freed

void Follow(const Component&, const Finger&);  // without a number: none

struct Touch {
  Finger press, now;       // where it went down or has rested last, and what has become of it
  bool isOnThing = false;  // it went down on something that is still there, so it means that also if it rests
};
std::vector<Touch> TouchesOfScene(EarlyFingers);
void MarkAsUsed(std::uint64_t number);
Finger AsPressed(Finger);  // as if it went down there now

void GiveTap(const Finger&);
void GivePinch();  // if there is one
void EndWaitsForGoneThings();

}  // namespace engine::inside
#endif
