// Switches for whoever tests the game.
#ifndef DATA_SR_OPTIONS_H
#define DATA_SR_OPTIONS_H

namespace SROptions {

inline bool AdUserBoolean = false;   // the player counts as one who came through an ad
inline bool SkipAdBoolean = false;   // ads count as watched, and none is shown
inline bool OpenScreenShot = false;  // levels have their pictures taken
inline int VibrationValue = 15;      // milliseconds, and
inline int AmplitudeValue = 255;     // how strong: what Vibrate() does

// Nothing but their panel knows these.
inline bool IsZhCNBoolean = false;
inline float Bias = 0, NormalBias = 0.7f;

inline bool isPanelOffered = false;  // the start has decided so

// A category goes on with the level that was entered last, also if it was finished. It holds until the next reset.
inline bool IsPalyLastLevel = false;

}  // namespace SROptions

#endif
