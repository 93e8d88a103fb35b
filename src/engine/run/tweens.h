// The changes under way, for the frame and for things that end.
#ifndef ENGINE_RUN_TWEENS_H
#define ENGINE_RUN_TWEENS_H

namespace engine::inside {

struct Object;

void StepTweens();         // in each frame
void StopTweens(Object&);  // all that change it or belong to it

}  // namespace engine::inside
#endif
