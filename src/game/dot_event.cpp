#include "game/dot_event.h"

#include <cmath>

#include "engine/time.h"
#include "game/services.h"
#include "services/event_logger.h"

namespace QZCommon::DotEvent {

namespace {

void ReportReason(const char* name, std::string_view reason) {
  EventLogger::LogEvent(name, {{"reason", std::string(reason)}});
  EventLogger::QzLogEvent(name, {{"where", std::string(reason)}});
}

}  // namespace

void StartWatchVideo(std::string_view reason, bool is_reward, double adValue) {
  static std::optional<std::int64_t> last;
  const std::int64_t now = UnixSeconds();
  const int interval = last ? std::max(AsCount(now - *last), 0) : 0;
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

void RewardVideoNotReady(std::string_view place) {
  EventLogger::LogEvent("RewardVideoNotReady", {{"where", std::string(place)}});
}

void StartIntVideo(std::string_view reason) {
  int count = UserData::StartIntAdCount;
  EventLogger::OtherLogEvent("StartIntVideo", {{"reason", std::string(reason)}, {"count", count}});
  EventLogger::QzLogEvent("StartIntVideo", {{"where", std::string(reason)}, {"count", count}});
}

void FinishIntVideo(std::string_view reason) { ReportReason("FinishIntVideo", reason); }
void StartRewardVideo(std::string_view reason) { ReportReason("StartRewardVideo", reason); }
void FinishRewardVideo(std::string_view reason) { ReportReason("FinishRewardVideo", reason); }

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

void ReceiveAFCallback(std::string_view media_source, std::string_view campaign_id, std::string_view site_id,
                       std::string_view af_status, float time) {
  EventLogger::LogEvent("ReceiveAFCallback", {{"media_source", std::string(media_source)},
                                              {"campaign_id", std::string(campaign_id)},
                                              {"site_id", std::string(site_id)},
                                              {"af_status", std::string(af_status)},
                                              {"interval", time}});
}

void ShowIDFARequest2() { EventLogger::LogEvent("ShowIDFARequest2"); }
void IDFARequest2GoSetting() { EventLogger::LogEvent("IDFARequest2GoSetting"); }
void AllowIDFA1() { EventLogger::LogEvent("AllowIDFA1"); }
void AllowIDFA2() { EventLogger::LogEvent("AllowIDFA2"); }

int GetLinerInt(float time) {
  if (time <= 10) return 10;
  int tens = int(std::ceil(time / 10));
  return 10 * (10 * float(tens) - time > 5 ? tens - 1 : tens);
}

}  // namespace QZCommon::DotEvent
