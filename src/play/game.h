// What plays and tools ask of the game. They play as somebody who has just installed it.
#ifndef PLAY_GAME_H
#define PLAY_GAME_H

#include <chrono>
#include <string>
#include <vector>

namespace play {

// False: there is none of that name, and the log says so.
bool Start(const std::string& level);  // by its name or its scene, also one that no list names; or a bare picture
bool StartInCategory(const std::string& category, const std::string& levelId);
void BeginAnew();  // the level that is played
void ForgetWin();  // of it: a replay wins as if it were the first time
bool Open(const std::string& screen, const std::vector<std::string>& values);  // "callback", "answer", numbers, texts

void Kill();                             // all that stays is what was saved
void StartAnew();                        // after that, as players start it
bool IsStarted();                        // the splash has gone
void LetTimePass(std::chrono::seconds);  // from then on the clock on the wall goes with the frames

std::string RunningLevel();                     // its id; "": there is none, or it is over
std::vector<std::string> Levels();              // of the main collection, by their kinds
std::string KindOf(const std::string& name);    // of a level, or of one in that scene; "": there is none
std::string SceneOf(const std::string& level);  // that it is played in
bool HasHint(const std::string& level);         // the player can see how it looks in the end

bool IsWon();              // and the player's progress says so
bool IsOver();             // won, or lost by its rules
std::string StraySound();  // a loop that nobody keeps, or that goes on though its level is over; "": none
int TimesCalled();         // the callbacks that screens were given

}  // namespace play
#endif
