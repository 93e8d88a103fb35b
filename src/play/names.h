// Explains what is wrong with a name on the command line, and suggests similar ones.
#ifndef PLAY_NAMES_H
#define PLAY_NAMES_H

#include <string>

namespace play {

// Returns "" if a level, a scene or a script has this name. With needsScript, there must also be a script for it.
std::string WhatIsWrongWith(const std::string& name, bool needsScript);

}  // namespace play
#endif
