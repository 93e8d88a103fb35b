// Which build this is, and whether it shows ads of its own.
#ifndef STOCK_DATA_BUILD_INFO_H
#define STOCK_DATA_BUILD_INFO_H

#include "data/global.h"
#include "data/release_mode_tool.h"
#include "data/version.h"

namespace DataManager {
inline int GetBuildID() { return buildNumber; }
}  // namespace DataManager

namespace ReleaseModeTool {
inline bool NeedUpdateAdId() { return Global::ENGINE_IPHONE && IsReleaseMode(); }  // while a store reviews it
}  // namespace ReleaseModeTool

#endif
