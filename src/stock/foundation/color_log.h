// Log lines with colour tags, for consoles that support them.
#ifndef STOCK_FOUNDATION_COLOR_LOG_H
#define STOCK_FOUNDATION_COLOR_LOG_H

#include "stock/foundation/colors.h"

namespace DebugUtil::Debug {

inline void Log(const std::string& message) { engine::Log(message); }
inline void LogWarning(const std::string& message) { engine::LogWarning(message); }
inline void LogError(const std::string& message) { engine::LogError(message); }
// Wraps the message in a tag and passes it to the plain Log above, so both kinds of line take the
// same route.
inline void Log(const std::string& message, const char* colorName) {
  Log("<color=" + std::string(colorName) + ">" + message + "</color>");
}
// The temporary hex text lives until this call returns, so the pointer stays valid while Log
// copies it.
inline void Log(const std::string& message, Color color) { Log(message, ColorUtil::ColorToHex(color).c_str()); }

}  // namespace DebugUtil::Debug

#endif
