// Interfaces to the device and to external services. The default implementations here are those of the desktop. A phone
// or a test replaces them:
//   Use<StoreLookUp>(std::make_unique<SilentLookUp>());
#ifndef SERVICES_OUTSIDE_H
#define SERVICES_OUTSIDE_H

#include <map>

#include "engine/run/posted.h"
#include "services/ad_unit.h"
#include "services/event_logger.h"

template <class S> std::unique_ptr<S> StandIn() { return std::make_unique<S>(); }
template <class S> std::unique_ptr<S>& InUse() {
  static std::unique_ptr<S> service = StandIn<S>();
  return service;
}
template <class S> S& The() { return *InUse<S>(); }
template <class S> void Use(std::unique_ptr<S> service = StandIn<S>()) { InUse<S>() = std::move(service); }

template <class T> Answer<T> AnswerNextFrame(T value) {
  PendingAnswer<T> later;
  Answer<T> answer = later.Ask();
  Post([=]() mutable { later.Give(value); });
  return answer;
}

// ---- The device

// Properties of the device. Most of these default answers are invented.
struct Device {
  virtual ~Device() = default;
  virtual std::string Platform() { return "Android"; }
  virtual std::string DeviceModel() { return "Black001中文"; }
  virtual std::string LocalizedModel() { return "iPhone"; }
  virtual std::string OSTypeVersion() { return "11.2"; }
  // Hardware and OperatingSystem are real even on the desktop: they are added to the e-mails that players send us.
  virtual std::string Hardware();
  virtual std::string OperatingSystem();
  virtual std::string DeviceId() { return "00c0ffee00c0ffee"; }
  virtual std::string OriginalDeviceId() { return DeviceId(); }
  virtual bool IsDeviceOutOfControl() { return false; }  // the device is rooted or jailbroken
  // Display size in pixels; empty: the size of the game's screen
  virtual std::optional<Vec> Resolution() { return {}; }
  virtual std::optional<float> MediaVolume() { return {}; }  // in the device's volume steps; empty: unknown

  virtual std::string CountryCode() { return "US"; }
  virtual std::string LocalLanguageCode() { return "US"; }
  virtual int TimeZone() { return 8; }  // offset from UTC in hours
  virtual std::string Carrier() { return ""; }
  virtual std::string MCCMNC() { return ""; }  // mobile country code and network code of the carrier
  virtual std::string NewtworkConfig() { return "Without_NetHelper"; }
  virtual std::string IsVPN() { return "false"; }

  // Starts to fetch the advertising id. On a phone, AdvertiseId is empty until `fetched` is called.
  virtual void StartFetch(Callback<bool> fetched) { fetched(true); }
  virtual std::string AdvertiseId() { return "00c0ffee-0000-4000-8000-00c0ffee0000"; }
  virtual std::string OriginalAdvertiseId() { return AdvertiseId(); }
  virtual std::string IDFA() { return ""; }
  // The name that the player has entered in our other games
  virtual std::string DeviceSavedUserName() { return "Player"; }
  virtual void DeleteUserFromDevice() {}
};

struct Vibrator {
  using Time = std::chrono::milliseconds;
  virtual ~Vibrator() = default;
  virtual bool IsThere() { return false; }
  virtual void Vibrate(Time, int /*strength, up to 255*/) {}
  virtual void Vibrate(std::vector<Time> /*pause, pulse, pause...*/, int /*index to repeat from, or -1*/) {}
  virtual void Cancel() {}

  // The platform's built-in haptic effects, for the debug panel.
  static constexpr int usualStrength = -1;
  virtual void VibratePlainly() {}
  virtual void PlayEffect(std::string /*name, such as "EFFECT_CLICK"*/) {}
  virtual void Compose(std::vector<int> /*primitives*/) {}
  virtual int SdkLevel() { return 0; }  // Android API level: decides which of the effects above work
};

// The store's rating dialog. Both steps return an error message, or "" if they succeed.
struct ReviewService {
  virtual ~ReviewService() = default;
  virtual Answer<std::string> RequestReviewFlow() { return AnswerNextFrame<std::string>(""); }
  virtual Answer<std::string> LaunchReviewFlow() { return AnswerNextFrame<std::string>(""); }
};

// ---- The player

// Knows through which ad a player came.
struct AttributionService {
  struct Settings {
    std::string token;
    bool isProduction = true;  // true even in test builds
    bool isVerbose = false;
    std::string fbAppId;
    // Added to every report that the service sends to our servers
    std::map<std::string, std::string> callbackParameters;
  };
  struct Attribution {
    std::string trackerToken, trackerName, network, campaign, adgroup, creative, clickLabel, costType;
    double costAmount = 0;
    std::string costCurrency, fbInstallReferrer;
  };
  struct Listener {
    // Called after each session, even a failed one; passes the service's id of this device, or ""
    Callback<std::string> sessionReplied;
    Callback<Attribution> changed;
  };
  virtual ~AttributionService() = default;
  virtual void Start(Settings, Listener listener) {
    Post([=] { listener.changed({.network = "Organic"}); });
  }
  virtual void TrackEvent(std::string /*the service's token for the event*/) {}
  virtual void TrackRevenue(const AdInfo&, std::string /*currency*/) {}
  virtual void AskDeviceId(Callback<std::string> came) {
    Post([=] { came(""); });
  }
};

// Whether the player's network belongs to an app store: "true", "false", or "miss" if unknown.
struct StoreLookUp {
  virtual ~StoreLookUp() = default;
  virtual Answer<std::string> Ask() { return AnswerNextFrame<std::string>("miss"); }
};

// ---- Notifications

struct Permissions {
  enum class Mode { Request = 1, Check };  // only Request may show a dialog to the player
  virtual ~Permissions() = default;
  virtual void checkNotificationPermission(Mode, Callback<std::string> answer) {
    Post([=] { answer("1"); });  // "1" means granted
  }
};

struct Notices {
  struct Notice {
    std::chrono::milliseconds delay{};
    std::string title, text;
    Color background{0, 0, 0};
    bool sound = true, vibration = true, lights = true;
    std::string bigIcon, soundName;  // an empty icon shows none; an empty sound is the device's default
    std::string channel = "default";
    std::vector<std::string> actions;  // labels of the notification's buttons
  };
  virtual ~Notices() = default;
  virtual void Plan(int id, Notice notice) { planned[id] = std::move(notice); }
  virtual void Cancel(int id) { planned.erase(id); }
  virtual void ClearShown() {}
  std::map<int, Notice> planned;
};

// ---- Ads

struct AdNetwork {
  struct Loaded {
    std::optional<AdInfo> ad;
    std::string error;
  };
  virtual ~AdNetwork() = default;
  virtual void Start(std::string /*key*/, Callback<> initialised) {
    Post([=] { initialised(); });
  }
  virtual Answer<Loaded> Load(AdFormat, std::string unitId) {
    return AnswerNextFrame<Loaded>({.ad = AdInfo{.adUnitId = unitId, .networkName = "Calmo"}});
  }
  virtual Answer<AdResult> Show(AdFormat, std::string /*unitId*/, AdEvents events) { return standIn->Show(events); }
  // Creates a hidden banner at the lower edge of the screen
  virtual void CreateBanner(std::string /*unitId*/, Callback<> /*loaded*/) {}
  virtual void ShowBanner(bool /*isShown*/) {}
  virtual void DestroyBanner() {}
  Callback<AdFormat, AdInfo> paid, clicked;  // called for banners, too
  std::shared_ptr<AdUnit> standIn;           // shown on the desktop instead of an ad
};

// Receives the revenue of each ad, for an ad network's statistics.
struct RevenueTracker {
  virtual ~RevenueTracker() = default;
  virtual void Track(const AdInfo&, std::string /*attributionPlatform*/, std::string /*deviceId*/) {}
};

// ---- Analytics

struct CrashReporter {
  virtual ~CrashReporter() = default;
  virtual void Start(bool /*isDebug*/) {}
};

struct IEventLogger {
  virtual ~IEventLogger() = default;
  virtual void LogEvent(std::string_view /*name*/, const EventLogger::Parameters&) {}
  virtual void calEvent(std::string_view /*name*/, const EventLogger::Parameters&, int /*number*/) {}
};

// An event logger that also accepts level progress, and coins earned and spent.
struct IProgressLogger : IEventLogger {
  virtual void SetUserLevel(int) {}
  virtual void OnStartGameLevel(const std::string&) {}
  virtual void OnFinishGameLevel(const std::string&) {}
  virtual void OnFailGameLevel(const std::string&) {}
  virtual void OnGameBuy(const std::string& /*item*/, int /*number*/, double /*price*/) {}
  virtual void OnGameUse(const std::string& /*item*/, int /*number*/, double /*price*/) {}
  virtual void OnGameBonus(double /*price*/, int /*trigger*/, int /*num*/, const std::optional<std::string>& /*item*/) {
  }
};

// An event logger that also reports through which ad the player came, in more detail than AttributionService.
struct ConversionService : IEventLogger {
  struct Settings {
    std::string key, iosAppId;
    bool isDebug = false;
    std::string customerUserId;
    std::map<std::string, std::string> additionalData;
    Seconds waitForTracking{};  // how long to wait at most for the player's answer about tracking
    bool collectsImei = false;
    std::string deviceId;
  };
  virtual void Start(Settings, Callback<std::string> /*came: conversion data, as JSON*/) {}
  virtual std::string DeviceId() { return ""; }
};

// A social network. It may also know a deep link through which the player came.
struct SocialService : IEventLogger {
  struct Settings {
    std::string appId, clientToken;
    bool cookie = true, logging = true, status = true, parsesMarkup = false, frictionlessRequests = true;
    std::string authResponse, webLocale = "en_US";
  };
  virtual void Init(Settings, Callback<bool> /*isGameShown: false behind the SDK's screens*/, Callback<> ended) {
    isInitialized = true;
    Post([=] { ended(); });  // the callback is called after a failure, too
  }
  virtual bool IsInitialized() { return isInitialized; }
  virtual void ActivateApp() {}
  virtual void FetchDeferredAppLink(Callback<std::string> came) {
    Post([=] { came(""); });
  }
  virtual void LogSum(std::string_view /*name*/, float /*valueToSum*/, const EventLogger::Parameters&) {}
  bool isInitialized = false;
};

struct AnalyticsService : IEventLogger {
  virtual void CheckDependencies(Callback<std::string> result) {  // passes "available", or an error
    Post([=] { result("available"); });
  }
};

// An analytics service that only some builds use.
struct StatisticsService : IProgressLogger {
  virtual void Start(std::string /*appKey*/, std::string /*channel*/) {}
  virtual void SetLogEnabled(bool) {}
  virtual void OnCoinBonus(double /*price*/, int /*trigger*/) {}  // for coins; OnGameBonus is for items
};

#endif
