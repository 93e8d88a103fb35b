// What the services outside hear of events: each gets them in its own way. EventLogger tells them.
#ifndef SERVICES_EVENT_BACK_ENDS_H
#define SERVICES_EVENT_BACK_ENDS_H

#include "services/outside.h"

struct AppsFlyerEventLogger : IEventLogger {
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

struct FacebookEventLogger : IEventLogger {  // adds what device it is
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

struct MediationEventLogger : IEventLogger {  // our own; it is told only some events, and of some players only
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

namespace QZCommon {
struct AdjustEventLogger : IEventLogger {  // only events that have a token there, and without their values
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
  static void LogAdRevenue(const AdInfo&, std::string currency);
  static constexpr bool NeedTrackAB() { return false; }
};
}  // namespace QZCommon

struct FirebaseEventLogger : IProgressLogger {  // what happens before its service is ready is lost
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

class UmengEventLogger : public IProgressLogger {  // silent until it is configured
 public:
  static void ConfigUmeng(std::string appKey, std::string channelId, bool logEnabled);
  inline static std::string UMENG_APP_KEY, CHANNEL_ID;

  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
  void calEvent(std::string_view name, const EventLogger::Parameters&, int number) override;

  void SetUserLevel(int level) override { Service().SetUserLevel(level); }
  void OnStartGameLevel(const std::string& level) override { Service().OnStartGameLevel(level); }
  void OnFinishGameLevel(const std::string& level) override { Service().OnFinishGameLevel(level); }
  void OnFailGameLevel(const std::string& level) override { Service().OnFailGameLevel(level); }
  void OnGameBuy(const std::string& item, int number, double price) override {
    Service().OnGameBuy(item, number, price);
  }
  void OnGameUse(const std::string& item, int number, double price) override {
    Service().OnGameUse(item, number, price);
  }
  void OnGameBonus(double price, int trigger, int num, const std::optional<std::string>& item) override;

  // Its service has no use for these.
  void xiTrackFirstLaunch() {}
  void xiTrackLaunch() {}
  void xiTrackNativeAdsImpression() {}
  void xiTrackNativeAdsClick() {}
  void xiTrackInterstitialImpression() {}
  void xiTrackWatchingVideo() {}

 private:
  static StatisticsService& Service();
  inline static bool isConfigured_ = false;
};

#endif
