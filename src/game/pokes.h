// Whoever has a face is glad to be poked: the game itself answers a tap on a character that the level has no use for.
#ifndef GAME_POKES_H
#define GAME_POKES_H

#include "engine/node.h"

namespace Pokes {

bool HasFace(const engine::inside::Object&);  // in its own picture

void Begin();  // from now on, in all levels

// Who would answer there: the thing that shows a face, or the puppet that it belongs to. Neither what the level lets be
// touched, nor backgrounds, nor who is covered.
engine::Node CharacterAt(engine::Vec screenPoint);

// The same answer outside of levels, from who has a button around it
void Greet(engine::Node character);

}  // namespace Pokes
#endif
