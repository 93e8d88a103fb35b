// While a new version of the game is being reviewed by a store, it shows fewer ads.
#ifndef DATA_RELEASE_MODE_TOOL_H
#define DATA_RELEASE_MODE_TOOL_H

#include <string>

namespace ReleaseModeTool {

bool IsReleaseMode();                 // players have an older version than this one
inline void MatchEventLog() {}        // for builds that report more of a first start
inline std::string IpState = "miss";  // whether the player's network is that of a store: "true", "false", or not known

}  // namespace ReleaseModeTool

#endif
