// The device, and services elsewhere, as the game asks them. These here answer by themselves, as on a desktop. A phone
// puts its own in their place, and so does a test:
//   Use<UserService>(std::make_unique<SilentUserService>());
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

struct Device {
  virtual ~Device() = default;
  virtual std::string CountryCode() { return "US"; }
  virtual std::string SavedUserName() { return ""; }  // that the player has given to other games of ours
  virtual void ForgetSavedUser() {}
};

struct Vibrator {
  using Time = std::chrono::milliseconds;
  virtual ~Vibrator() = default;
  virtual bool IsThere() { return false; }
  virtual void Vibrate(Time, int /*strength, up to 255*/) {}
  virtual void Vibrate(std::vector<Time> /*pause, pulse, pause...*/, int /*place to repeat it from, or -1*/) {}
  virtual void Cancel() {}
};

// ---- Who the player is

struct UserService {
  struct Question {
    std::string baseUrl, customerUserId;
    bool isDebug = false;
  };
  struct Reply {
    int code = 0;                          // 200 and 20002 are good
    std::string text;
  };
  virtual ~UserService() = default;
  virtual Answer<Reply> Login(Question);
};

// Knows through which ad a player came.
struct AttributionService {
  struct Settings {
    std::string token, userGroup, facebookId, customerUserId;
    bool isDebug = false;
  };
  struct Attribution {
    std::string network, campaign, adgroup;
    std::string adid;                      // by which it knows this device
  };
  virtual ~AttributionService() = default;
  virtual void Start(Settings, Callback<Attribution> changed) {  // it may tell more than once
    Post([=] { changed({.network = "Organic"}); });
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
    std::int64_t time = 0;                 // Unix seconds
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
  virtual void Start(std::string /*key*/, Callback<> initialised) { Post([=] { initialised(); }); }
  virtual Answer<Loaded> Load(std::string unitId) {
    return AnswerNextFrame<Loaded>({.ad = AdInfo{.adUnitId = unitId, .networkName = "Calmo", .format = "rewarded"}});
  }
  virtual Answer<AdResult> Show(std::string /*unitId*/) { return AdUnit::Panel()->Show(); }
  virtual void CreateBanner(std::string /*unitId*/, Callback<> /*loaded*/) {}  // at the lower edge, not to be seen yet
  virtual void ShowBanner(bool /*isShown*/) {}
  virtual void DestroyBanner() {}
  Callback<AdInfo> paid, clicked;          // also by banners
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
  virtual void LogAdImpression(const AdInfo&) {}
  virtual void LogAdClick(const AdInfo&) {}
};

// The one on our own servers
struct OurLogger : IEventLogger {
  struct Settings {
    std::string baseUrl, userGroup, userId;
    bool isDebug = false;
  };
  virtual void Start(Settings) {}
  virtual void SetUserId(std::string) {}
  virtual std::string GetCustomerUserId() { return ""; }  // by which it knows this installation
};

#endif
