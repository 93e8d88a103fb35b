// Switches for testers.
#ifndef DATA_SR_OPTIONS_H
#define DATA_SR_OPTIONS_H

namespace SROptions {

inline bool AdUserBoolean = false;   // treats the player as one who came from an ad
inline bool SkipAdBoolean = false;   // rewarded ads count as watched, and no ad is shown
inline bool OpenScreenShot = false;  // shows a screenshot button in levels, and delays the completion screen
inline int VibrationValue = 15;      // milliseconds; for the debug panel and vibration_modes.h
inline int AmplitudeValue = 255;     // strength from 1 to 255; for vibration_modes.h

// Without effect; only the debug panel shows these.
inline bool IsZhCNBoolean = false;
inline float Bias = 0, NormalBias = 0.7f;

inline bool isPanelOffered = false;  // set at the start: the debug panel is available

// In debug builds, categories continue with the level that was started last, even if it is finished. Reset when a level
// is left.
inline bool IsPalyLastLevel = false;

}  // namespace SROptions

#endif
