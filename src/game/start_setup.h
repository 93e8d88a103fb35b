// Starts the services that the game uses: ads, analytics, login.
#ifndef GAME_START_SETUP_H
#define GAME_START_SETUP_H

#include "data/game_setup.h"

namespace GameSetup {

// Allows requests to the hosts that the build's config lists in Hosts. Until then the game is offline. If the user
// service is among them, the game signs in there. The game is offline again when the handle is destroyed.
Lasting GoOnline();

void StartSetup();  // only the first call has an effect; the services answer later
void ResetSetup();  // lets StartSetup run once more
inline std::string AppName;

inline bool InDebugMode() { return appConfig().InDebugMode; }

// ---- Permission to track the player for ads. This platform can't ask for it, so it is never given.
constexpr bool isATTUserAuthorized() { return false; }
constexpr bool IsIosHighVersion = true, IsIosHighVersionReleaseMode = false, ExistNormalApp = true;
void releaseModePopupIDFA();  // for platforms that ask during a store review; does nothing here
void recordRequestIDFA();

}  // namespace GameSetup

#endif
