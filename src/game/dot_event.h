// Events whose names and values are fixed.
#ifndef GAME_DOT_EVENT_H
#define GAME_DOT_EVENT_H

#include <string>

namespace QZCommon::DotEvent {

// ---- Levels
void FinishLevelStep(std::string_view stepName);  // "washDirt": a step of a cleaning level is done

// ---- Ads. Their reason is the name of their place.
void StartWatchVideo(std::string_view reason, bool is_reward, double adValue);
void FinishWatchVideo(std::string_view reason, bool is_reward, double money);
void IntVideoNotReady();

// ---- The start. Times are seconds since it began.
struct UserState {
  bool hasAFStatus = false;  // it is known where the player came from
  bool isAdUser = false, hasConfig = false, isRelease = false;
  std::string ipconfig;
  int waitTime = 0;
};
void FirstLaunchUserState(const UserState&);
enum class Result { success, failure };
void ReceiveAppConfig(float time, Result status, std::string_view message);

}  // namespace QZCommon::DotEvent
#endif
