// Reports of what happens in the game.
#ifndef SERVICES_EVENT_LOGGER_H
#define SERVICES_EVENT_LOGGER_H

#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace EventLogger {

using Parameters = std::vector<std::pair<std::string, std::variant<bool, int, double, std::string>>>;

// With a key, an event goes out once in a player's life.
void LogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");       // to everyone
void OtherLogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");  // not to us
void QzLogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");     // only to us
void LogFirstEvent(std::string_view name, const Parameters& = {});  // to everyone, but once in a player's life

}  // namespace EventLogger
#endif
