// Analytics events. They are written to the log, and passed to all back ends that were added.
#ifndef SERVICES_EVENT_LOGGER_H
#define SERVICES_EVENT_LOGGER_H

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

struct IEventLogger;  // see services/outside.h

namespace EventLogger {

using Parameters = std::vector<std::pair<std::string, std::variant<bool, int, double, std::string>>>;

// An event with a logOnlyOnceKey is sent once per player. "Our servers" are those of QZLoggerSDK. LogEvent and
// LogFirstEvent send them only whitelisted events, and only those of selected players.
void LogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");  // to all back ends
// Sends the event to all back ends except our servers
void OtherLogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");
// Sends the event only to our servers
void QzLogEvent(std::string_view name, const Parameters& = {}, std::string_view logOnlyOnceKey = "");
// Sends the event to all back ends; our servers get it for every player
void LogToAll(std::string_view name, const Parameters& = {});
void LogFirstEvent(std::string_view name, const Parameters& = {});  // to all back ends, once per player
// Sends an event with a number to the back ends that support it
void calEvent(std::string_view name, const Parameters&, int number, std::string_view logOnlyOnceKey = "");

void AddEventLogger(std::unique_ptr<IEventLogger>);
template <class T> void AddEventLogger() { AddEventLogger(std::make_unique<T>()); }

}  // namespace EventLogger
#endif
