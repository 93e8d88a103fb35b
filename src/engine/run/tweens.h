// The changes under way, for the frame and for things that end.
#ifndef ENGINE_RUN_TWEENS_H
#define ENGINE_RUN_TWEENS_H

#include <functional>

#include "engine/tween.h"

namespace engine::inside {

struct Object;

void StepTweens();             // step 7 of the frame
void StopTweens(Object&);      // all that change it

// Changes anything about an object: `set` hears how much of the way is done, from 0 to 1, also a little beyond.
Tween Animate(Object&, Seconds, Ease, std::function<void(float share)> set);

}  // namespace engine::inside
#endif
