// While a new version is being reviewed by a store, it shows fewer ads.
#ifndef SERVICES_RELEASE_MODE_TOOL_H
#define SERVICES_RELEASE_MODE_TOOL_H

namespace ReleaseModeTool {

bool IsReleaseMode();

}  // namespace ReleaseModeTool

#endif
