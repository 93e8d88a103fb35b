// The log, which goes to the terminal, to a file, and to tests that count its errors.
#ifndef ENGINE_LOG_H
#define ENGINE_LOG_H

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };
using LogListener = std::function<bool(LogLevel, const std::string&)>;  // return false to suppress the line
void ListenToLog(LogListener);

void PrintLogFrom(LogLevel least);        // the terminal shows only lines of this level and above
void KeepLogIn(const std::string& path);  // writes all further lines to this file, and overwrites an existing one

inline bool isDebugLogOn = false;
void LogDebug(const std::string& text);

}  // namespace engine
#endif
