// All that plays clips, for the frame.
#ifndef ENGINE_PUPPETS_PUPPETS_H
#define ENGINE_PUPPETS_PUPPETS_H

namespace engine::inside {

void StepPuppets();    // beside tweens
bool DoPuppetsRest();  // the game waits for no clip to end

}  // namespace engine::inside
#endif
