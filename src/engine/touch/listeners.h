// Who hears of fingers: components that listen, and functions that wait.
#ifndef ENGINE_TOUCH_LISTENERS_H
#define ENGINE_TOUCH_LISTENERS_H

#include "engine/component.h"
#include "engine/touches.h"

namespace engine::inside {

// A component follows the first finger that goes down, until it hears of its lifting. One that rests gives way to
// another that does something, and comes back with its next move. Fingers are known by their number, as they were
// counted when they went down.
void TellDown(std::uint64_t number, const Finger&);
void TellUpdate(std::uint64_t number, const Finger&);
void TellUp(std::uint64_t number, const Finger&);
void LetOthersCome();  // at the end of each frame's touches: those that went down while another was at work
void TakeFinger(const Component&);  // it goes to rest: for it the finger is lifted
void ForgetGoneListeners();         // before they are freed

void Follow(const Component&, std::uint64_t number, const Finger&);

struct Touch {
  std::uint64_t number;
  Finger press, now;       // where it went down or has rested last, and what has become of it
  bool isOnThing = false;  // it went down on something that is still there, so it means that also if it rests
};
std::vector<Touch> TouchesOfScene(EarlyFingers);
Finger AsPressed(Finger);  // as if it went down there now

void GiveTap(const Finger&);
void GivePinch();  // if there is one
void EndWaitsForGoneThings();

}  // namespace engine::inside
#endif
