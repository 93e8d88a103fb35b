#include "stock/game/ad_events.h"

#include <cmath>

#include "game/services.h"
#include "services/event_logger.h"

namespace QZCommon::DotEvent {

namespace {

void ReportReason(const char* name, std::string_view reason) {
  EventLogger::LogEvent(name, {{"reason", std::string(reason)}});
  EventLogger::QzLogEvent(name, {{"where", std::string(reason)}});
}

}  // namespace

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
