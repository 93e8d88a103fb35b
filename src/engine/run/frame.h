// The game goes on by one frame of 1/60 second at a time, in a window and without one.
#ifndef ENGINE_RUN_FRAME_H
#define ENGINE_RUN_FRAME_H

#include "engine/values.h"

namespace engine {

void NextFrameOfGame();

// Physics goes on in steps of its own, 0.02 s unless a level needs finer ones.
void SetPhysicsStep(Seconds);
Seconds PhysicsStep();

}  // namespace engine
#endif
