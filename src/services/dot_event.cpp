#include "services/dot_event.h"

#include "engine/time.h"
#include "game/services.h"

namespace QZCommon::DotEvent {

void StartWatchVideo(std::string_view reason, bool is_reward, double adValue) {
  static std::optional<Seconds> last;
  Seconds now = TimeSinceStart();
  int interval = last ? int((now - *last).count()) : 0;
  last = now;
  auto values = [&](const char* intervalKey) -> EventLogger::Parameters {
    return {{"where", std::string(reason)},
            {"isReward", is_reward},
            {intervalKey, interval},
            {"gameType", GameController::CurrentCategory().Name},
            {"totalAdCount", UserData::TotalAdCount + 1},
            {"adValue", adValue},
            {"totalAdValue", double(UserData::TotalAdValue)},
            {"level", GameController::CurrentLevelIndex()}};
  };
  EventLogger::QzLogEvent("StartWatchVideo", values("timeIntervalInt"));
  EventLogger::OtherLogEvent("StartWatchVideo", values("timeInterval"));
}

void FinishWatchVideo(std::string_view reason, bool is_reward, double money) {
  const EventLogger::Parameters values{{"where", std::string(reason)},
                                       {"isReward", is_reward},
                                       {"adValue", money},
                                       {"totalAdValue", double(UserData::TotalAdValue)},
                                       {"level", GameController::CurrentLevelIndex()}};
  EventLogger::QzLogEvent("FinishWatchVideo", values);
  EventLogger::OtherLogEvent("FinishWatchVideo", values);
}

void IntVideoNotReady() { EventLogger::LogEvent("IntVideoNotReady"); }

void FinishLevelStep(std::string_view stepName) {
  const EventLogger::Parameters values{{"gameType", GameController::CurrentCategory().Name},
                                       {"level", GameController::CurrentLevelIndex()},
                                       {"levelId", GameController::CurrentLevelId()},
                                       {"stepName", std::string(stepName)}};
  EventLogger::LogEvent("FinishStep", values);
  EventLogger::QzLogEvent("FinishStep", values);
}

}  // namespace QZCommon::DotEvent
