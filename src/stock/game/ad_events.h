// Functions that send analytics events with fixed names. The game doesn't call them at present.
#ifndef STOCK_GAME_AD_EVENTS_H
#define STOCK_GAME_AD_EVENTS_H

#include "game/dot_event.h"

namespace QZCommon::DotEvent {

// `place` and `reason` are names of ad placements.
void RewardVideoNotReady(std::string_view place);
void StartIntVideo(std::string_view reason);
void FinishIntVideo(std::string_view reason);
void StartRewardVideo(std::string_view reason);
void FinishRewardVideo(std::string_view reason);

void ReceiveAFCallback(std::string_view media_source, std::string_view campaign_id, std::string_view site_id,
                       std::string_view af_status, float time);
void ShowIDFARequest2();
void IDFARequest2GoSetting();
void AllowIDFA1();
void AllowIDFA2();

int GetLinerInt(float time);  // rounds to multiples of 10, at least 10: 14 becomes 10, 15 becomes 20

}  // namespace QZCommon::DotEvent
#endif
