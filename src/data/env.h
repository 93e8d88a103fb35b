// The A/B variant of this installation, and whether this is a debug build.
#ifndef DATA_ENV_H
#define DATA_ENV_H

#include <string>

#include "data/common_enum.h"

namespace Env {

AB_MODE_TYPE ABMode();              // chosen at random on the first launch, then kept
inline bool ABTestEnabled = false;  // some analytics events are also sent with the variant in their name
inline bool TestMode = false;

}  // namespace Env

#endif
