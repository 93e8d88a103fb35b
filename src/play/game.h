// What plays and tools ask of the game.
#ifndef PLAY_GAME_H
#define PLAY_GAME_H

#include <string>

namespace play {

bool Start(const std::string& name);  // a level by its kind, or a screen; false: there is none
bool IsWon();
void ForgetOutcome();

}  // namespace play
#endif
