/*
 * Converts typed arguments to the strings and JSON text that the current IQZLoggerSDK takes, and
 * passes them on. The verbose flag is also kept here, because that interface has no getter for it;
 * DebugLogger reads this copy before it writes a line.
 */
#include "services/logger_sdk.h"

#include "engine/store/enum_names.h"
#include "engine/store/json.h"

namespace QZLogger {

namespace {

bool isVerboseLogging = false;

}  // namespace

void QZLoggerSDK::SetAdMediation(LoggerMediationProvider provider) {
  The<IQZLoggerSDK>().SetAdMediation(std::string(NameOf(provider)));
}

void QZLoggerSDK::SetVerboseLogging(bool isOn) {
  isVerboseLogging = isOn;
  The<IQZLoggerSDK>().SetVerboseLogging(isOn);
}

bool QZLoggerSDK::IsVerboseLogging() { return isVerboseLogging; }

void QZLoggerSDK::LogEvent(std::string_view eventName, const EventLogger::Parameters& parameters) {
  // Starts as an object, so an event without parameters still sends one.
  Json json = Json::Object();
  // Visiting the variant keeps each value's type: true and 3 become a JSON boolean and number, not
  // strings.
  for (const auto& [key, value] : parameters)
    json[key] = std::visit([](const auto& held) { return Json(held); }, value);
  The<IQZLoggerSDK>().LogEvent(eventName, json.ToText());
}

void DebugLogger::D(const std::string& tag, const std::string& log) {
  if (QZLoggerSDK::IsVerboseLogging()) Log("[QZLogger] " + tag + " " + log);
}

}  // namespace QZLogger
