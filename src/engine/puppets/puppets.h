// Functions that concern all puppets.
#ifndef ENGINE_PUPPETS_PUPPETS_H
#define ENGINE_PUPPETS_PUPPETS_H

#include <string>
#include <string_view>

#include "engine/node.h"

namespace engine {

class Puppet;

namespace inside {

void StepPuppets();    // in each frame
bool DoPuppetsRest();  // no coroutine is waiting for the end of a clip

bool HasClip(const Puppet&, std::string_view name);  // whether the scene describes this clip

// Called for the events of all puppets that have no OnEvent callback.
inline std::function<void(const std::string&)> whenTold = [](const std::string&) {};

}  // namespace inside
}  // namespace engine
#endif
