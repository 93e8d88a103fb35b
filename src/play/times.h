#ifndef PLAY_TIMES_H
#define PLAY_TIMES_H

#include <string>

namespace play {

int TimeLevels();  // one line for each
int TimeLevel(const std::string& level);

}  // namespace play
#endif
