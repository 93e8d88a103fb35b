// All that plays clips, for the frame.
#ifndef ENGINE_PUPPETS_PUPPETS_H
#define ENGINE_PUPPETS_PUPPETS_H

#include <string>
#include <string_view>

#include "engine/node.h"

namespace engine::inside {

void StepPuppets();    // beside tweens
bool DoPuppetsRest();  // the game waits for no clip to end

// Who is poked plays the clip of that name over whatever it does, on a track that levels don't use. All have one: if
// the scene doesn't describe it, see poked.h. The level doesn't hear of it; what the clip tells comes here.
inline constexpr std::string_view poked = "poked";
inline constexpr int pokedTrack = 5;
inline std::function<void(const std::string&)> whenPoked = [](const std::string&) {};
bool IsMovedByAnother(Node);  // puppet than its own: then it must not be poked

}  // namespace engine::inside
#endif
