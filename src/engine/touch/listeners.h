// Who hears of fingers: components that listen, and functions that wait.
#ifndef ENGINE_TOUCH_LISTENERS_H
#define ENGINE_TOUCH_LISTENERS_H

#include "engine/touches.h"

namespace engine::inside {

// Fingers that go down are counted, and known by their number: no two have the same.
inline std::uint64_t fingersSoFar = 0;

// A component follows the first finger that goes down, until it hears of its lifting. One that rests gives way to
// another that does something, and comes back with its next move.
void TellDown(std::uint64_t number, const Finger&);
void TellUpdate(std::uint64_t number, const Finger&);
void TellUp(std::uint64_t number, const Finger&);
void LetOthersCome();  // at the end of each frame's touches: those that went down while another was at work
void TakeFinger(const Component&);  // it goes to rest: for it the finger is lifted
void ForgetGoneListeners();         // before they are freed

// For its own handlers: it follows another that is on the move, if there is one that went down after so many. Brings
// that.
std::optional<Finger> ChangeFinger(const Component&, const Finger& from, std::uint64_t after = 0);
void Follow(const Component&, std::uint64_t number, const Finger&);

void GiveTap(const Finger&);
void GivePinch();  // if there is one
void EndWaitsForGoneThings();

}  // namespace engine::inside
#endif
