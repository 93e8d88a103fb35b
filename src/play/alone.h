#ifndef PLAY_ALONE_H
#define PLAY_ALONE_H

#include <sys/types.h>

#include <string>
#include <vector>

namespace play {

// Runs "calmo COMMAND LEVEL" in a process of its own: a level that fails takes no other one with it. The caller waits.
pid_t RunAlone(const char* command, const std::string& level);

// The same for many of them, as many at once as the machine can. Returns those that have failed.
std::vector<std::string> RunEachAlone(const char* command, const std::vector<std::string>& levels);

}  // namespace play
#endif
