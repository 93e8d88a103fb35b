// The desktop's logger: it stores settings, writes events to the log, and sends nothing.
#ifndef SERVICES_LOGGER_STAND_IN_H
#define SERVICES_LOGGER_STAND_IN_H

#include "services/logger_sdk.h"

namespace QZLogger::Editor {

// Events end up in DebugLogger, while most settings are just kept in fields. The getters below the
// overrides aren't part of IQZLoggerSDK, so reading a setting back needs a reference to this
// class. Tests derive from it and override only the events they record.
class QZLoggerSdkEditor : public IQZLoggerSDK {
 public:
  // The desktop has no ids of its own; callers get empty strings and must cope with them.
  std::string GetCustomerUserId() override { return ""; }
  std::string GetObfuscatedAccountId() override { return ""; }
  std::string GetObfuscatedProfileId() override { return ""; }
  void InitializedSDK() override;

  void SetAdMediation(std::string) override {}
  // Sets only the flag that IsVerboseLogging below returns. Whether lines are written depends on
  // the separate flag in QZLoggerSDK, whose SetVerboseLogging sets both.
  void SetVerboseLogging(bool isOn) override { isVerboseLogging_ = isOn; }
  void SetIsDebugMode(bool isOn) override { isDebugMode_ = isOn; }
  // The strings are taken by value and moved, so a temporary isn't copied again.
  void SetBaseUrlString(std::string text) override { baseUrlString_ = std::move(text); }
  void SetUserId(std::string id) override { userId_ = std::move(id); }
  void SetUserGroup(std::string group) override { userGroup_ = std::move(group); }
  void SetAppsflyerDeviceId(std::string id) override { appsflyerDeviceId_ = std::move(id); }
  void SetAdjustDeviceId(std::string id) override { adjustDeviceId_ = std::move(id); }
  // The id is dropped, which is why GetIDFA returns an empty string whatever was set.
  void SetIDFA(std::string) override {}
  void SetUserRegisterTime(std::int64_t time) override { userRegisterTime_ = time; }
  void SetUserRegisterVersion(std::string version) override { userRegisterVersion_ = std::move(version); }

  void LogEvent(std::string_view eventName, const std::string& parameters) override;
  void LogAdImpression(const AdReport&) override;
  void LogAdClick(const AdReport&) override;
  void Flush() override;

  bool IsVerboseLogging() const { return isVerboseLogging_; }
  bool IsDebugMode() const { return isDebugMode_; }
  std::string GetBaseUrlString() const { return baseUrlString_; }
  std::string GetUserId() const { return userId_; }
  std::string GetUserGroup() const { return userGroup_; }
  std::string GetAppsflyerDeviceId() const { return appsflyerDeviceId_; }
  std::string GetAdjustDeviceId() const { return adjustDeviceId_; }
  std::string GetIDFA() const { return ""; }

 private:
  bool isVerboseLogging_ = false, isDebugMode_ = false;
  std::string baseUrlString_, userId_, userGroup_, appsflyerDeviceId_, adjustDeviceId_, userRegisterVersion_;
  std::int64_t userRegisterTime_ = 0;
};

}  // namespace QZLogger::Editor
#endif
