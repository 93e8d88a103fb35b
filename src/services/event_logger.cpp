#include "services/event_logger.h"

#include "data/engine_setting.h"
#include "engine/store/json.h"

namespace EventLogger {

namespace {

std::string ToText(const std::variant<bool, int, double, std::string>& value) {
  if (auto* text = std::get_if<std::string>(&value)) return *text;
  if (auto* flag = std::get_if<bool>(&value)) return *flag ? "True" : "False";
  if (auto* number = std::get_if<int>(&value)) return std::to_string(*number);
  return engine::Json(std::get<double>(value)).ToText();
}

bool IsFirst(std::string_view key) {
  if (key.empty()) return true;
  if (EngineSetting::GetInt(key) == 1) return false;
  EngineSetting::SetInt(key, 1);
  EngineSetting::Save();
  return true;
}

void Report(std::string_view name, const Parameters& parameters) {
  std::string keys, values;
  for (const auto& [key, value] : parameters) {
    keys += (keys.empty() ? "" : "_") + key;
    values += (&value == &parameters[0].second ? "" : "_") + ToText(value);
  }
  std::string line = "EventLogger: " + std::string(name);
  engine::Log(parameters.empty() ? line : line + ", keys:" + keys + ", values:" + values);
}

}  // namespace

void LogEvent(std::string_view name, const Parameters& parameters, std::string_view logOnlyOnceKey) {
  if (IsFirst(logOnlyOnceKey)) Report(name, parameters);
}
void OtherLogEvent(std::string_view name, const Parameters& parameters, std::string_view logOnlyOnceKey) {
  LogEvent(name, parameters, logOnlyOnceKey);
}
void QzLogEvent(std::string_view name, const Parameters& parameters, std::string_view logOnlyOnceKey) {
  LogEvent(name, parameters, logOnlyOnceKey);
}

void LogFirstEvent(std::string_view name, const Parameters& parameters) {
  std::string key = "tracker_log_key_" + std::string(name);
  if (!EngineSetting::GetBool(key)) LogEvent(name, parameters, key);
}

}  // namespace EventLogger
