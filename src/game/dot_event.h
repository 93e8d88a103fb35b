// Analytics events with fixed names and parameters.
#ifndef GAME_DOT_EVENT_H
#define GAME_DOT_EVENT_H

#include <string>

namespace QZCommon::DotEvent {

// ---- Levels
void FinishLevelStep(std::string_view stepName);  // the player has finished a step of a level, such as "washDirt"

// ---- Ads. `reason` is the name of the ad's place.
void StartWatchVideo(std::string_view reason, bool is_reward, double adValue);
void FinishWatchVideo(std::string_view reason, bool is_reward, double money);
void IntVideoNotReady();

// ---- The start. Times are seconds since the launch.
struct UserState {
  bool hasAFStatus = false;  // whether the ad attribution (which ad the player came from) has arrived
  bool isAdUser = false, hasConfig = false, isRelease = false;
  std::string ipconfig;
  int waitTime = 0;
};
void FirstLaunchUserState(const UserState&);
enum class Result { success, failure };
void ReceiveAppConfig(float time, Result status, std::string_view message);

}  // namespace QZCommon::DotEvent
#endif
