/*
 * Writes the logger's own diagnostics to the game's log while verbose logging is on. The check
 * comes first, so a quiet logger does not even put the text together.
 */
#include "stock/services/logger_details.h"

namespace QZLogger {

void DebugLogger::W(const std::string& log, const std::string& tag) {
  if (QZLoggerSDK::IsVerboseLogging()) LogWarning("[QZLogger] " + tag + " " + log);
}
void DebugLogger::E(const std::string& tag, const std::string& log) {
  if (QZLoggerSDK::IsVerboseLogging()) LogError("[QZLogger] " + tag + " " + log);
}
// Starts a new line after the tag, unlike the other two, and appends the text of the exception to
// the message.
void DebugLogger::E(const std::string& tag, const std::string& log, const std::exception& exception) {
  if (QZLoggerSDK::IsVerboseLogging()) LogError("[QZLogger] " + tag + "\n" + log + exception.what());
}

}  // namespace QZLogger
