// Explains what is wrong with a name on the command line, and suggests similar ones.
#ifndef PLAY_NAMES_H
#define PLAY_NAMES_H

#include <string>

namespace play {

// Returns "" if there is a level, a scene or a script of that name, and it has a script if one is needed.
std::string WhatIsWrongWith(const std::string& name, bool needsScript);

}  // namespace play
#endif
