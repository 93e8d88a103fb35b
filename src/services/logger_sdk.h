// The event logger of our own servers. On a phone it queues events and sends them; on the desktop it only writes them
// to the log.
#ifndef SERVICES_LOGGER_SDK_H
#define SERVICES_LOGGER_SDK_H

#include "services/outside.h"

namespace QZLogger {

enum class LoggerMediationProvider { max, gromore, ironsource, topon };  // reports contain these names

struct AdReport {
  std::string adFormat, adUnitId, platform, placementId;
  double revenue = 0;
  std::string currencyCode;
};

struct IQZLoggerSDK {
  virtual ~IQZLoggerSDK() = default;
  virtual std::string GetCustomerUserId() = 0;  // identifies this installation
  virtual std::string GetObfuscatedAccountId() = 0;
  virtual std::string GetObfuscatedProfileId() = 0;
  virtual void InitializedSDK() = 0;

  virtual void SetAdMediation(std::string) = 0;
  virtual void SetVerboseLogging(bool) = 0;
  virtual void SetIsDebugMode(bool) = 0;
  virtual void SetBaseUrlString(std::string) = 0;
  virtual void SetUserId(std::string) = 0;
  virtual void SetUserGroup(std::string) = 0;
  virtual void SetAppsflyerDeviceId(std::string) = 0;
  virtual void SetAdjustDeviceId(std::string) = 0;
  virtual void SetIDFA(std::string) = 0;
  virtual void SetUserRegisterTime(std::int64_t) = 0;
  virtual void SetUserRegisterVersion(std::string) = 0;

  // Parameters are one JSON object
  virtual void LogEvent(std::string_view eventName, const std::string& parameters) = 0;
  virtual void LogAdImpression(const AdReport&) = 0;
  virtual void LogAdClick(const AdReport&) = 0;
  virtual void Flush() = 0;
};

}  // namespace QZLogger

template <> std::unique_ptr<QZLogger::IQZLoggerSDK> StandIn();

// Calls the current IQZLoggerSDK.
namespace QZLogger::QZLoggerSDK {

inline std::string GetCustomerUserId() { return The<IQZLoggerSDK>().GetCustomerUserId(); }
inline void InitializeSDK() { The<IQZLoggerSDK>().InitializedSDK(); }

void SetAdMediation(LoggerMediationProvider);
void SetVerboseLogging(bool);
bool IsVerboseLogging();
inline void SetIsDebugMode(bool isDebugMode) { The<IQZLoggerSDK>().SetIsDebugMode(isDebugMode); }
inline void SetBaseUrlString(const std::string& text) { The<IQZLoggerSDK>().SetBaseUrlString(text); }
inline void SetUserId(const std::string& id) { The<IQZLoggerSDK>().SetUserId(id); }
inline void SetUserGroup(const std::string& group) { The<IQZLoggerSDK>().SetUserGroup(group); }
inline void SetAdjustDeviceId(const std::string& id) { The<IQZLoggerSDK>().SetAdjustDeviceId(id); }

void LogEvent(std::string_view eventName, const EventLogger::Parameters& = {});
inline void LogAdImpression(const AdReport& ad) { The<IQZLoggerSDK>().LogAdImpression(ad); }
inline void LogAdClick(const AdReport& ad) { The<IQZLoggerSDK>().LogAdClick(ad); }

}  // namespace QZLogger::QZLoggerSDK

// Writes to the game's log while verbose logging is on.
namespace QZLogger::DebugLogger {

void D(const std::string& tag, const std::string& log);
inline void UserDebug(const std::string& tag, const std::string& log) { D(tag, log); }

}  // namespace QZLogger::DebugLogger

#endif
