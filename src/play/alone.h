#ifndef PLAY_ALONE_H
#define PLAY_ALONE_H

#include <sys/types.h>

#include <string>

namespace play {

// Runs "calmo COMMAND LEVEL" in a process of its own: a level that fails takes no other one with it. The caller waits.
pid_t RunAlone(const char* command, const std::string& level);

}  // namespace play
#endif
