#ifndef PLAY_ALONE_H
#define PLAY_ALONE_H

#include <sys/types.h>

#include <string>
#include <vector>

namespace play {

// Runs "calmo COMMAND LEVEL" in a process of its own, so that a crash doesn't end the other plays. The caller must wait
// for the process.
pid_t RunAlone(const char* command, const std::string& level);

// Runs the command for many levels, one per processor at the same time. Returns the levels that have failed.
std::vector<std::string> RunEachAlone(const char* command, const std::vector<std::string>& levels);

}  // namespace play
#endif
