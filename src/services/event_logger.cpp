#include "services/event_logger.h"

#include <cctype>

#include "data/env.h"
#include "data/global.h"
#include "data/user_data.h"
#include "foundation/str.h"
#include "services/event_back_ends.h"
#include "services/logger_sdk.h"

namespace EventLogger {

namespace {

std::vector<std::unique_ptr<IEventLogger>> eventLoggers;

std::string ToText(const std::variant<bool, int, double, std::string>& value) {
  if (auto* text = std::get_if<std::string>(&value)) return *text;
  if (auto* flag = std::get_if<bool>(&value)) return *flag ? "True" : "False";
  if (auto* number = std::get_if<int>(&value)) return std::to_string(*number);
  return Str::ToText(std::get<double>(value));
}

Parameters AsTexts(Parameters parameters) {
  for (auto& [key, value] : parameters) value = ToText(value);
  return parameters;
}

bool IsFirst(std::string_view key) {
  if (key.empty()) return true;
  if (EngineSetting::GetInt(key) == 1) return false;
  EngineSetting::SetInt(key, 1);
  EngineSetting::Save();
  return true;
}

void Report(std::string line, const Parameters& parameters) {
  std::string keys, values;
  for (const auto& [key, value] : parameters) {
    keys += (keys.empty() ? "" : "_") + key;
    values += (&value == &parameters[0].second ? "" : "_") + ToText(value);
  }
  engine::Log(parameters.empty() ? line : line + ", keys:" + keys + ", values:" + values);
}

// Our own servers accept only whitelisted events, and only from selected players.
bool IsForUs(std::string_view name) {
  const std::vector<std::string>& wanted = Global::RemoteConfig().QZLogWhiteList;
  return UserData::CurrentUserIsExecuteQZLog && std::ranges::find(wanted, name) != wanted.end();
}

bool IsOfVariant(std::string_view name) {
  const std::string& wanted = Global::RemoteConfig().EventsNeedAddSuffixWhiteList;
  auto lower = [](unsigned char letter) { return std::tolower(letter); };
  return Env::ABTestEnabled && !std::ranges::search(wanted, name, {}, lower, lower).empty();
}

void FanOut(std::string_view name, const Parameters& texts, bool isForUs) {
  for (const auto& logger : eventLoggers)
    if (isForUs || !dynamic_cast<MediationEventLogger*>(logger.get())) logger->LogEvent(name, texts);
}

void SendWithVariant(std::string_view name, const Parameters& parameters, bool isForUs) {
  Report("EventLogger: " + std::string(name), parameters);
  const Parameters texts = AsTexts(parameters);
  FanOut(name, texts, isForUs);
  if (!IsOfVariant(name)) return;
  std::string withVariant = std::string(name) + Global::GetABModeSuffix();
  Report(">>>>>>[EventLogger]: " + withVariant, texts);
  FanOut(withVariant, texts, false);
}

}  // namespace

void LogEvent(std::string_view name, const Parameters& parameters, std::string_view logOnlyOnceKey) {
  if (IsFirst(logOnlyOnceKey)) SendWithVariant(name, parameters, IsForUs(name));
}

void OtherLogEvent(std::string_view name, const Parameters& parameters, std::string_view logOnlyOnceKey) {
  if (IsFirst(logOnlyOnceKey)) SendWithVariant(name, parameters, false);
}

void QzLogEvent(std::string_view name, const Parameters& parameters, std::string_view logOnlyOnceKey) {
  if (!IsFirst(logOnlyOnceKey)) return;
  Report("EventLogger: " + std::string(name), parameters);
  QZLogger::QZLoggerSDK::LogEvent(name, parameters);
}

void LogToAll(std::string_view name, const Parameters& parameters) {
  QzLogEvent(name, parameters);
  LogEvent(name, parameters);
}

// Sends the event unless its saved flag is set. Any value but 0 counts as set, whereas LogEvent only recognises 1.
void LogFirstEvent(std::string_view name, const Parameters& parameters) {
  std::string key = "tracker_log_key_" + std::string(name);
  if (!EngineSetting::GetBool(key)) LogEvent(name, parameters, key);
}

void calEvent(std::string_view name, const Parameters& parameters, int number, std::string_view logOnlyOnceKey) {
  if (!IsFirst(logOnlyOnceKey)) return;
  Report("EventLogger: " + std::string(name) + ", number:" + std::to_string(number), parameters);
  for (const auto& logger : eventLoggers) logger->calEvent(name, AsTexts(parameters), number);
}

void AddEventLogger(std::unique_ptr<IEventLogger> logger) { eventLoggers.push_back(std::move(logger)); }

}  // namespace EventLogger
