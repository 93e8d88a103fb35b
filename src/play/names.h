// A helpful word for whoever asks for a name that leads nowhere.
#ifndef PLAY_NAMES_H
#define PLAY_NAMES_H

#include <string>

namespace play {

// "": there is a level, a scene or a script of that name, and it has a script if one is needed.
std::string WhatIsWrongWith(const std::string& name, bool needsScript);

}  // namespace play
#endif
