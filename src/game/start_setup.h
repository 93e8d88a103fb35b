// Starts what the game needs from the device and from elsewhere.
#ifndef GAME_START_SETUP_H
#define GAME_START_SETUP_H

#include "data/game_setup.h"

namespace GameSetup {

// Until then the game knows no server. From then on it knows the build's Hosts, and signs in if one of them is the
// user service's. It goes offline again when this ends.
Lasting GoOnline();

void StartSetup();  // once; the answers come later
void ResetSetup();  // the next StartSetup does it all again
inline std::string AppName;

inline bool InDebugMode() { return appConfig().InDebugMode; }

// ---- Whether ads may know who the player is: nobody asks that here, so they may not.
constexpr bool isATTUserAuthorized() { return false; }
constexpr bool IsIosHighVersion = true, IsIosHighVersionReleaseMode = false, ExistNormalApp = true;
void releaseModePopupIDFA();  // asks late, where a store wants it so
void recordRequestIDFA();

}  // namespace GameSetup

#endif
