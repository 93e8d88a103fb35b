// The list of all running tweens.
#ifndef ENGINE_RUN_TWEENS_H
#define ENGINE_RUN_TWEENS_H

namespace engine::inside {

struct Object;

void StepTweens();         // once per frame
void StopTweens(Object&);  // stops all tweens that change the object or belong to it

}  // namespace engine::inside
#endif
