// "Release mode": a store is still reviewing this version. The game then shows fewer ads.
#ifndef DATA_RELEASE_MODE_TOOL_H
#define DATA_RELEASE_MODE_TOOL_H

#include <string>

namespace ReleaseModeTool {

bool IsReleaseMode();           // compares this version with RemoteConfig().onlineVersion
inline void MatchEventLog() {}  // does nothing in this build; others send more events on the first launch
// Whether the player's network belongs to a store: "true", "false", or "miss" if unknown
inline std::string IpState = "miss";

}  // namespace ReleaseModeTool

#endif
