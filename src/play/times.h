#ifndef PLAY_TIMES_H
#define PLAY_TIMES_H

#include <string>

namespace play {

int TimeLevels();  // prints a line for each level
int TimeLevel(const std::string& level);

}  // namespace play
#endif
