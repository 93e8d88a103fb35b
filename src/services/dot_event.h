// Events whose names and values are fixed.
#ifndef SERVICES_DOT_EVENT_H
#define SERVICES_DOT_EVENT_H

#include <string_view>

namespace QZCommon::DotEvent {

void StartWatchVideo(std::string_view reason, bool is_reward, double adValue);
void FinishWatchVideo(std::string_view reason, bool is_reward, double money);
void IntVideoNotReady();
void FinishLevelStep(std::string_view stepName);  // "washDirt": a step of a cleaning level is done

}  // namespace QZCommon::DotEvent
#endif
