// What a character does when it is poked and its scene tells no answer of its own.
#ifndef ENGINE_PUPPETS_POKED_H
#define ENGINE_PUPPETS_POKED_H

#include "engine/node.h"
#include "engine/puppets/clip.h"

namespace engine::inside {

// It gives way like a cheek, and laughs if laughing eyes are drawn, or else blinks. Who sleeps only stirs, and who is
// being worked on keeps still. `partOf` numbers the parts.
Clip PokedClip(Node character, const std::function<size_t(Node)>& partOf);

}  // namespace engine::inside
#endif
