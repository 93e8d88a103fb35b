// Formats durations.
#ifndef FOUNDATION_TIME_UTILS_H
#define FOUNDATION_TIME_UTILS_H

#include "engine/store/formats.h"

namespace QZCommon::TimeUtils {

inline std::string FormatSecondMMSS(int seconds) {  // "02:05"; whole hours are left out
  return engine::WithDigits(seconds / 60 % 60, 2) + ":" + engine::WithDigits(seconds % 60, 2);
}

}  // namespace QZCommon::TimeUtils

namespace Util {

inline std::string GetHMSTime(float seconds) {  // "01:02:03"
  const int whole = int(seconds);
  return engine::WithDigits(whole / 3600, 2) + ":" + QZCommon::TimeUtils::FormatSecondMMSS(whole);
}

}  // namespace Util

#endif
