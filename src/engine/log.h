// Where the log goes: to the terminal, into a file, and to tests that count its errors.
#ifndef ENGINE_LOG_H
#define ENGINE_LOG_H

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };
using LogListener = std::function<bool(LogLevel, const std::string&)>;  // false: the line goes no further
void ListenToLog(LogListener);

void PrintLogFrom(LogLevel least);        // the terminal hears nothing below it
void KeepLogIn(const std::string& path);  // all lines from now on, in place of what the file held

inline bool isDebugLogOn = false;
void LogDebug(const std::string& text);

}  // namespace engine
#endif
