// The functions of the game that play scripts and tools need. The simulated player has just installed the game.
#ifndef PLAY_GAME_H
#define PLAY_GAME_H

#include <chrono>
#include <string>
#include <vector>

namespace play {

// Start, StartInCategory and Open return false if there is nothing of that name; the log says why. Start accepts the
// name of any level or scene, even if the level is in no list, or the drawing has no rules.
bool Start(const std::string& level);
bool StartInCategory(const std::string& category, const std::string& levelId);
void RestartLevel();  // restarts the current level
void ForgetWin();     // removes the current level's win from the saved game, so that a replay can win again
// values: numbers, texts, "callback", or "answer" for a callback with a bool
bool Open(const std::string& screen, const std::vector<std::string>& values);

void Kill();                             // ends the game as if the system had killed it: only saved data is left
void RestartGame();                      // kills the game, and starts it with the splash screen
bool IsStarted();                        // the splash screen has closed
void LetTimePass(std::chrono::seconds);  // advances the clock; from then on it runs with the frames

std::string RunningLevel();         // id of the current level; "" if there is none, or it is over
std::vector<std::string> Levels();  // the ids of the main collection
// name in the level table, for a level or a scene; "" if there is none
std::string LevelOfScene(const std::string& name);
std::string SceneOf(const std::string& level);  // the scene in which a level is played
bool HasHint(const std::string& level);         // the player can open a picture of the solved level

bool IsWon();   // the current level is won, and saved as won
bool IsOver();  // won or lost
// Name of a looping sound whose handle was lost, or that continues after the level; "" if there is none.
std::string StraySound();
int TimesCalled();  // how often screens have called the callbacks that they got from Open

}  // namespace play
#endif
