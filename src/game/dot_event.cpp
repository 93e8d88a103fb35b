#include "game/dot_event.h"

#include <cmath>

#include "engine/time.h"
#include "game/services.h"
#include "services/event_logger.h"

namespace QZCommon::DotEvent {

void StartWatchVideo(std::string_view reason, bool is_reward, double adValue) {
  static std::optional<std::int64_t> last;
  const std::int64_t now = UnixSeconds();
  const int interval = last ? std::max(ClampCount(now - *last), 0) : 0;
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

void FirstLaunchUserState(const UserState& state) {
  EventLogger::Parameters values{{"hasAFStatus", state.hasAFStatus}, {"isAdUser", state.isAdUser},
                                 {"hasConfig", state.hasConfig},     {"isRelease", state.isRelease},
                                 {"ipconfig", state.ipconfig},       {"waitTime", state.waitTime}};
  EventLogger::LogEvent("FirstLaunchUserState", values);
  std::erase_if(values, [](const auto& value) { return value.first == "ipconfig"; });
  EventLogger::QzLogEvent("FirstLaunchUserState", values);
}

void ReceiveAppConfig(float time, Result status, std::string_view message) {
  EventLogger::LogEvent("ReceiveAppConfig", {{"time", std::floor(time)},
                                             {"status", std::string(status == Result::success ? "success" : "failure")},
                                             {"message", std::string(message)}});
}

}  // namespace QZCommon::DotEvent
