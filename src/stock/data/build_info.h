// The build's number, version and market, and whether its ad ids must be updated.
#ifndef STOCK_DATA_BUILD_INFO_H
#define STOCK_DATA_BUILD_INFO_H

#include "data/global.h"
#include "data/release_mode_tool.h"
#include "data/version.h"

namespace QZCommon {
struct BuildInfo {
  bool IsDebug = false, ForceShowDebugger = false;
  std::string Market, AppVersion;
  int AppCodeVersion = 0;
  std::string BundleId, BuildTime, NotifyType;
};
}  // namespace QZCommon

namespace DataManager {
inline int GetBuildID() { return buildNumber; }
}  // namespace DataManager

namespace ReleaseModeTool {
// True on iPhones while the store reviews the build
inline bool NeedUpdateAdId() { return Global::ENGINE_IPHONE && IsReleaseMode(); }
}  // namespace ReleaseModeTool

#endif
