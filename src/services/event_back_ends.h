// EventLogger's back ends: each passes the game's events to one analytics service, in that service's format.
#ifndef SERVICES_EVENT_BACK_ENDS_H
#define SERVICES_EVENT_BACK_ENDS_H

#include "services/outside.h"

struct AppsFlyerEventLogger : IEventLogger {
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

struct FacebookEventLogger : IEventLogger {  // adds the device model, the game version and the OS version
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

// For our own servers; it gets only whitelisted events, and only those of selected players
struct MediationEventLogger : IEventLogger {
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

namespace QZCommon {
struct AdjustEventLogger : IEventLogger {  // sends only events with a configured token, and no values
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
  static void LogAdRevenue(const AdInfo&, std::string currency);
  static constexpr bool NeedTrackAB() { return false; }
};
}  // namespace QZCommon

struct FirebaseEventLogger : IProgressLogger {  // drops events until its service is ready
  void LogEvent(std::string_view name, const EventLogger::Parameters&) override;
};

class UmengEventLogger : public IProgressLogger {  // does nothing until ConfigUmeng is called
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

  // These functions do nothing, as the service has no counterpart for them.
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
