// What this installation is: its variant of the game, and whether it is a test.
#ifndef DATA_ENV_H
#define DATA_ENV_H

#include <string>

#include "data/common_enum.h"

namespace Env {

AB_MODE_TYPE ABMode();              // drawn at the first start, for good
inline bool ABTestEnabled = false;  // reports tell the variants apart
inline bool TestMode = false;

}  // namespace Env

#endif
