#include "play/alone.h"

#include <unistd.h>

namespace play {

pid_t RunAlone(const char* command, const std::string& level) {
  if (pid_t child = fork()) return child;
  alarm(300);  // nobody waits for a play without an end
  execl("/proc/self/exe", "calmo", command, level.c_str(), nullptr);
  _exit(1);
}

}  // namespace play
