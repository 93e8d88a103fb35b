// Switches for whoever tests the game.
#ifndef SERVICES_SR_OPTIONS_H
#define SERVICES_SR_OPTIONS_H

namespace SROptions {

inline bool AdUserBoolean = false;   // the player counts as one who came through an ad
inline bool SkipAdBoolean = false;   // ads count as watched, and none is shown
inline bool OpenScreenShot = false;  // levels have their pictures taken
inline int VibrationValue = 15;      // milliseconds, and
inline int AmplitudeValue = 255;     // how strong: what Vibrate() does

}  // namespace SROptions

#endif
