// The device, and services elsewhere, as the game asks them. These here answer by themselves, as on a desktop. A phone
// puts its own in their place, and so does a test:
//   Use<StoreLookUp>(std::make_unique<SilentLookUp>());
#ifndef SERVICES_OUTSIDE_H
#define SERVICES_OUTSIDE_H

#include <map>

#include "engine/run/posted.h"
#include "services/ad_unit.h"
#include "services/event_logger.h"

template <class S> std::unique_ptr<S>& InUse() {
  static std::unique_ptr<S> service = std::make_unique<S>();
  return service;
}
template <class S> S& The() { return *InUse<S>(); }
template <class S> void Use(std::unique_ptr<S> service = std::make_unique<S>()) { InUse<S>() = std::move(service); }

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
  virtual std::string DeviceId() { return "00c0ffee00c0ffee"; }
  virtual bool IsDeviceOutOfControl() { return false; }   // somebody has broken its locks
  virtual std::optional<Vec> Resolution() { return {}; }  // of its display; none: that of the game's screen
  virtual float MediaVolume() { return 1; }               // up to its own maximum; 0: nothing can be heard

  virtual std::string CountryCode() { return "US"; }
  virtual std::string LocalLanguageCode() { return "US"; }
  virtual int TimeZone() { return 8; }  // hours ahead of Greenwich
  virtual std::string Carrier() { return ""; }
  virtual std::string MCCMNC() { return ""; }  // the carrier's number
  virtual std::string NewtworkConfig() { return "Without_NetHelper"; }
  virtual std::string IsVPN() { return "false"; }

  virtual Answer<bool> StartFetch() { return AnswerNextFrame(true); }  // until then its AdvertiseId is ""
  virtual std::string AdvertiseId() { return "00c0ffee-0000-4000-8000-00c0ffee0000"; }
  virtual std::string DeviceSavedUserName() { return ""; }  // that the player has given to other games of ours
  virtual void DeleteUserFromDevice() {}
};

struct Vibrator {
  using Time = std::chrono::milliseconds;
  virtual ~Vibrator() = default;
  virtual bool IsThere() { return false; }
  virtual void Vibrate(Time, int /*strength, up to 255*/) {}
  virtual void Vibrate(std::vector<Time> /*pause, pulse, pause...*/, int /*place to repeat it from, or -1*/) {}
  virtual void Cancel() {}
};

// The player's own pictures
struct Gallery {
  virtual ~Gallery() = default;
  virtual Answer<bool> Save(std::string album, std::string name, std::string picture);  // false: the player says no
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
    std::string token, userGroup, facebookId, customerUserId;
    bool isDebug = false;
  };
  struct Attribution {
    std::string network, campaign, adgroup;
    std::string adid;  // by which it knows this device
  };
  virtual ~AttributionService() = default;
  virtual void Start(Settings, Callback<Attribution> changed) {  // it may tell more than once
    Post([=] { changed({.network = "Organic"}); });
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
  virtual ~Permissions() = default;
  virtual Answer<bool> CheckNotices() { return AnswerNextFrame(true); }
  virtual Answer<bool> AskForNotices() { return AnswerNextFrame(true); }  // the player is asked, if need be
};

struct Notices {
  struct Notice {
    std::int64_t time = 0;  // Unix seconds
    std::string title, text;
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

// The one on our own servers
struct OurLogger : IEventLogger {
  struct Settings {
    std::string baseUrl, userGroup, userId;
    bool isDebug = false;
  };
  virtual void Start(Settings) {}
  virtual void LogAdImpression(AdFormat, const AdInfo&, std::string /*currency*/) {}
  virtual void LogAdClick(AdFormat, const AdInfo&, std::string /*currency*/) {}
  virtual void SetUserId(std::string) {}
  virtual void SetAdjustDeviceId(std::string) {}
  virtual std::string GetCustomerUserId() { return ""; }  // by which it knows this installation
};

// Also knows through which ad a player came, and tells more of it.
struct ConversionService : IEventLogger {
  struct Settings {
    std::string key, iosAppId, userGroup, customerUserId, deviceId;
    bool isDebug = false;
  };
  virtual void Start(Settings, Callback<std::string> /*came: conversion data, as JSON*/) {}
  virtual std::string DeviceId() { return ""; }
};

// A network of friends. It may know a link that the player has followed to the game.
struct SocialService : IEventLogger {
  virtual void Start(std::string /*appId*/, Callback<std::string> /*came: link*/) {}
  virtual void LogSum(std::string_view /*name*/, float /*valueToSum*/, const EventLogger::Parameters&) {}
  virtual bool IsReady() { return false; }
};

struct AnalyticsService : IEventLogger {
  virtual void Start() {}
  virtual bool IsReady() { return false; }
};

// Only some builds have it.
struct StatisticsService : IEventLogger {
  virtual void Start(std::string /*appKey*/, std::string /*channel*/, bool /*isDebug*/) {}
};

#endif
