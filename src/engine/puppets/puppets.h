// All that plays clips, for the frame.
#ifndef ENGINE_PUPPETS_PUPPETS_H
#define ENGINE_PUPPETS_PUPPETS_H

#include <string>
#include <string_view>

#include "engine/node.h"

namespace engine {

class Puppet;

namespace inside {

void StepPuppets();    // beside tweens
bool DoPuppetsRest();  // the game waits for no clip to end

bool HasClip(const Puppet&, std::string_view name);  // its scene describes it

// Hears what a clip tells while nobody has asked its puppet for that.
inline std::function<void(const std::string&)> whenTold = [](const std::string&) {};

}  // namespace inside
}  // namespace engine
#endif
