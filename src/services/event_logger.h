// Reports of what happens in the game. They stand in the log, and go to whoever has asked for them.
#ifndef SERVICES_EVENT_LOGGER_H
#define SERVICES_EVENT_LOGGER_H

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

struct IEventLogger;  // services/outside.h

namespace EventLogger {

using Parameters = std::vector<std::pair<std::string, std::variant<bool, int, double, std::string>>>;

// With a key, an event goes out once in a player's life.
void LogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");       // to everyone
void OtherLogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");  // not to us
void QzLogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");     // only to us
void LogToAll(std::string_view name, const Parameters& = {});       // to everyone, and to us whoever plays
void LogFirstEvent(std::string_view name, const Parameters& = {});  // to everyone, but once in a player's life
void calEvent(std::string_view name, const Parameters&, int number, std::string_view logOnlyOnceKey = "");  // a count

void AddEventLogger(std::unique_ptr<IEventLogger>);
template <class T> void AddEventLogger() { AddEventLogger(std::make_unique<T>()); }

}  // namespace EventLogger
#endif
