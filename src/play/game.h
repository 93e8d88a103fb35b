// What plays and tools ask of the game.
#ifndef PLAY_GAME_H
#define PLAY_GAME_H

#include <string>
#include <vector>

namespace play {

// False: there is none of that name, and the log says so.
bool Start(const std::string& level);                                  // a level by its kind, or a bare picture
bool StartInCategory(const std::string& category, const std::string& levelId);
bool Open(const std::string& screen, const std::vector<std::string>& values);  // "callback", numbers, texts

bool IsWon();
void ForgetOutcome();
int TimesCalled();                                                     // the callbacks that screens were given
bool EndAd(bool isWatched);                                            // false: none is shown

}  // namespace play
#endif
