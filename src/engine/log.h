// Who reads the log besides people: tests count errors, tools show them.
#ifndef ENGINE_LOG_H
#define ENGINE_LOG_H

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };
using LogListener = std::function<bool(LogLevel, const std::string&)>;  // false: the line is not printed
void ListenToLog(LogListener);

inline bool isDebugLogOn = false;
void LogDebug(const std::string& text);

}  // namespace engine
#endif
