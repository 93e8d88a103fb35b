// The device, and services elsewhere, as the game asks them. These here answer by themselves, as on a desktop. A phone
// puts its own in their place, and so does a test:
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
  Later<T> later;
  Answer<T> answer = later.Ask();
  Post([=]() mutable { later.Give(value); });
  return answer;
}

// ---- The device

// What it tells of itself. These answers are made up.
struct Device {
  virtual ~Device() = default;
  virtual std::string Platform() { return "Android"; }
  virtual std::string DeviceModel() { return "Black001中文"; }
  virtual std::string LocalizedModel() { return "iPhone"; }
  virtual std::string OSTypeVersion() { return "11.2"; }
  virtual std::string Hardware();  // these two are true: they stand in the player's letters to us
  virtual std::string OperatingSystem();
  virtual std::string DeviceId() { return "00c0ffee00c0ffee"; }
  virtual std::string OriginalDeviceId() { return DeviceId(); }
  virtual bool IsDeviceOutOfControl() { return false; }      // somebody has broken its locks
  virtual std::optional<Vec> Resolution() { return {}; }     // of its display; none: that of the game's screen
  virtual std::optional<float> MediaVolume() { return {}; }  // in its own steps; none: it can't be read

  virtual std::string CountryCode() { return "US"; }
  virtual std::string LocalLanguageCode() { return "US"; }
  virtual int TimeZone() { return 8; }  // hours ahead of Greenwich
  virtual std::string Carrier() { return ""; }
  virtual std::string MCCMNC() { return ""; }  // the carrier's number
  virtual std::string NewtworkConfig() { return "Without_NetHelper"; }
  virtual std::string IsVPN() { return "false"; }

  virtual void StartFetch(Callback<bool> fetched) { fetched(true); }  // until then a phone's AdvertiseId is ""
  virtual std::string AdvertiseId() { return "00c0ffee-0000-4000-8000-00c0ffee0000"; }
  virtual std::string OriginalAdvertiseId() { return AdvertiseId(); }
  virtual std::string IDFA() { return ""; }
  virtual std::string DeviceSavedUserName() { return "Player"; }  // that the player has given to other games of ours
  virtual void DeleteUserFromDevice() {}
};

struct Vibrator {
  using Time = std::chrono::milliseconds;
  virtual ~Vibrator() = default;
  virtual bool IsThere() { return false; }
  virtual void Vibrate(Time, int /*strength, up to 255*/) {}
  virtual void Vibrate(std::vector<Time> /*pause, pulse, pause...*/, int /*place to repeat it from, or -1*/) {}
  virtual void Cancel() {}

  // What the device itself knows, for testers
  static constexpr int usualStrength = -1;
  virtual void VibratePlainly() {}
  virtual void PlayEffect(std::string /*name, as "EFFECT_CLICK"*/) {}
  virtual void Compose(std::vector<int> /*primitives*/) {}
  virtual int SdkLevel() { return 0; }  // tells which of them it has
};

// The store's card for a rating. Both steps answer with an error, or with nothing.
struct ReviewService {
  virtual ~ReviewService() = default;
  virtual Answer<std::string> RequestReviewFlow() { return AnswerNextFrame<std::string>(""); }
  virtual Answer<std::string> LaunchReviewFlow() { return AnswerNextFrame<std::string>(""); }
};

// ---- Who the player is

// Knows through which ad a player came.
struct AttributionService {
  struct Settings {
    std::string token;
    bool isProduction = true;  // also for testers
    bool isVerbose = false;
    std::string fbAppId;
    std::map<std::string, std::string> callbackParameters;  // go with all that it tells our servers
  };
  struct Attribution {
    std::string trackerToken, trackerName, network, campaign, adgroup, creative, clickLabel, costType;
    double costAmount = 0;
    std::string costCurrency, fbInstallReferrer;
  };
  struct Listener {
    Callback<std::string> sessionReplied;  // well or badly; with the id by which it knows this device, or ""
    Callback<Attribution> changed;
  };
  virtual ~AttributionService() = default;
  virtual void Start(Settings, Listener listener) {
    Post([=] { listener.changed({.network = "Organic"}); });
  }
  virtual void TrackEvent(std::string /*token, which it has given to the event*/) {}
  virtual void TrackRevenue(const AdInfo&, std::string /*currency*/) {}
  virtual void AskDeviceId(Callback<std::string> came) {
    Post([=] { came(""); });
  }
};

// Whether the player's network is that of a store: "true", "false", or "miss" when nobody knows.
struct StoreLookUp {
  virtual ~StoreLookUp() = default;
  virtual Answer<std::string> Ask() { return AnswerNextFrame<std::string>("miss"); }
};

// ---- What may be shown while the game is closed

struct Permissions {
  enum class Mode { Request = 1, Check };  // only a request may ask the player
  virtual ~Permissions() = default;
  virtual void checkNotificationPermission(Mode, Callback<std::string> answer) {
    Post([=] { answer("1"); });  // granted
  }
};

struct Notices {
  struct Notice {
    std::chrono::milliseconds delay{};
    std::string title, text;
    Color background{0, 0, 0};
    bool sound = true, vibration = true, lights = true;
    std::string bigIcon, soundName;  // "": none, and the device's own
    std::string channel = "default";
    std::vector<std::string> actions;  // buttons on it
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
  virtual void CreateBanner(std::string /*unitId*/, Callback<> /*loaded*/) {}  // at the lower edge, not to be seen yet
  virtual void ShowBanner(bool /*isShown*/) {}
  virtual void DestroyBanner() {}
  Callback<AdFormat, AdInfo> paid, clicked;  // also by banners
  std::shared_ptr<AdUnit> standIn;           // what a desktop shows in the place of an ad
};

// An ad network's own count of what each ad has paid
struct RevenueTracker {
  virtual ~RevenueTracker() = default;
  virtual void Track(const AdInfo&, std::string /*attributionPlatform*/, std::string /*its id of this device*/) {}
};

// ---- Who hears of what happens in the game

struct CrashReporter {
  virtual ~CrashReporter() = default;
  virtual void Start(bool /*isDebug*/) {}
};

struct IEventLogger {
  virtual ~IEventLogger() = default;
  virtual void LogEvent(std::string_view /*name*/, const EventLogger::Parameters&) {}
  virtual void calEvent(std::string_view /*name*/, const EventLogger::Parameters&, int /*number*/) {}
};

// It can also be told how far the player has come, and what became of coins.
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

// Also knows through which ad a player came, and tells more of it.
struct ConversionService : IEventLogger {
  struct Settings {
    std::string key, iosAppId;
    bool isDebug = false;
    std::string customerUserId;
    std::map<std::string, std::string> additionalData;
    Seconds waitForTracking{};  // at most so long, for the player to say whether ads may know who plays
    bool collectsImei = false;
    std::string deviceId;
  };
  virtual void Start(Settings, Callback<std::string> /*came: conversion data, as JSON*/) {}
  virtual std::string DeviceId() { return ""; }
};

// A network of friends. It may know a link that the player has followed to the game.
struct SocialService : IEventLogger {
  struct Settings {
    std::string appId, clientToken;
    bool cookie = true, logging = true, status = true, parsesMarkup = false, frictionlessRequests = true;
    std::string authResponse, webLocale = "en_US";
  };
  virtual void Init(Settings, Callback<bool> /*isGameShown: its own screens come and go*/, Callback<> ended) {
    isInitialized = true;
    Post([=] { ended(); });  // also when it has failed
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
  virtual void CheckDependencies(Callback<std::string> result) {  // "available", or what is wrong
    Post([=] { result("available"); });
  }
};

// Only some builds have it.
struct StatisticsService : IProgressLogger {
  virtual void Start(std::string /*appKey*/, std::string /*channel*/) {}
  virtual void SetLogEnabled(bool) {}
  virtual void OnCoinBonus(double /*price*/, int /*trigger*/) {}  // its OnGameBonus is for items
};

#endif
