/*
 * Compares versions at each call, so a newly arrived config changes the answer.
 */
#include "data/release_mode_tool.h"

#include "data/global.h"
#include "data/version.h"

bool ReleaseModeTool::IsReleaseMode() { return appVersion >= Global::RemoteConfig().onlineVersion; }
