// What plays and tools ask of the game.
#ifndef PLAY_GAME_H
#define PLAY_GAME_H

namespace play {

bool IsWon();
void ForgetOutcome();

}  // namespace play
#endif
