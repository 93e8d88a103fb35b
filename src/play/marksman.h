// When and where a player throws at what moves: by what is to be seen on the screen.
#ifndef PLAY_MARKSMAN_H
#define PLAY_MARKSMAN_H

#include "engine/node.h"

namespace play {

using namespace engine;

// Of all things of this name that are well within the screen, where the one nearest its middle is.
std::optional<Vec> WhereToHunt(std::string_view name);

// Nothing that sticks in the wheel is right below it, or about to be.
bool IsClearBelow(Node wheel);

}  // namespace play
#endif
