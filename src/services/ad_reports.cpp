/*
 * Hands each impression to five receivers in turn, and each click to our own logger alone. Four of
 * the five get the impression directly. The revenue tracker also needs the device id, so its
 * report goes through RevenueReports and may leave later, when the id arrives.
 */
#include "services/ad_reports.h"

#include "data/user_data.h"
#include "foundation/singleton.h"
#include "services/event_back_ends.h"
#include "services/logger_sdk.h"

namespace {

constexpr char currency[] = "USD", mediationPlatform[] = "Calmo", attributionPlatform[] = "attribution";

// Reports ad revenue to the tracker, which needs the device id. While the id is unknown, a report asks for it and
// waits.
struct RevenueReports : Singleton<RevenueReports> {
  void Send(const AdInfo& ad) {
    // AdjustSDK stores this id too when its session is answered, so asking ends as soon as either
    // of them has it.
    if (UserData::AdjustAdid != "") return The<RevenueTracker>().Track(ad, attributionPlatform, UserData::AdjustAdid);
    // The ad is captured by value, because the caller's reference may be gone when the answer
    // comes.
    The<AttributionService>().AskDeviceId({this, [ad](std::string id) {
                                             UserData::AdjustAdid = id;
                                             The<RevenueTracker>().Track(ad, attributionPlatform, id);
                                           }});
  }
};

// Passes on our own name of the format, while the analytics event below contains ad.format, the
// network's name.
QZLogger::AdReport ForOurLogger(AdFormat format, const AdInfo& ad) {
  return {std::string(NameOf(format)), ad.adUnitId, ad.networkName, ad.networkPlacement, ad.revenue, currency};
}

}  // namespace

void AdReports::LogAdImpression(AdFormat format, const AdInfo& ad) {
  QZLogger::QZLoggerSDK::LogAdImpression(ForOurLogger(format, ad));
  QZCommon::AdjustEventLogger::LogAdRevenue(ad, currency);
  The<AnalyticsService>().LogEvent("ad_impression", {{"ad_platform", mediationPlatform},
                                                     {"ad_source", ad.networkName},
                                                     {"ad_unit_name", ad.adUnitId},
                                                     {"ad_format", ad.format},
                                                     {"value", ad.revenue},
                                                     {"currency", currency}});
  RevenueReports::Instance()->Send(ad);
  The<SocialService>().LogSum("AdImpression", float(ad.revenue), {{"currency", currency}});
}

void AdReports::LogAdClick(AdFormat format, const AdInfo& ad) {
  QZLogger::QZLoggerSDK::LogAdClick(ForOurLogger(format, ad));
}
