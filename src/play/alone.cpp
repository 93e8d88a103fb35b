/*
 * Starts this same program again for each level and collects the processes as they end, in
 * whatever order that happens.
 */
#include "play/alone.h"

#include <cache/progress.h>

#include <sys/wait.h>
#include <unistd.h>

#include <map>
#include <thread>

namespace play {

pid_t RunAlone(const char* command, const std::string& level) {
  if (pid_t child = fork()) return child;
  // The alarm outlasts execl, so it also limits the program started there.
  alarm(300);  // ends a play that hangs
  execl("/proc/self/exe", "calmo", command, level.c_str(), nullptr);
  // Reached only if execl fails; the status 1 marks the level as failed.
  _exit(1);
}

std::vector<std::string> RunEachAlone(const char* command, const std::vector<std::string>& levels) {
  std::map<pid_t, std::string> running;
  std::vector<std::string> failed;
  int done = 0;
  auto waitForOne = [&] {
    // Stays 1 if wait() finds no process.
    int status = 1;
    auto ended = running.extract(wait(&status));  // key -1: a level whose process couldn't be started
    if (status != 0) failed.push_back(ended.mapped());
    cache::TellProgress("Playing levels for their pictures", ++done, int(levels.size()));
  };
  for (const std::string& level : levels) {
    if (running.size() >= std::max(1u, std::thread::hardware_concurrency())) waitForOne();
    running[RunAlone(command, level)] = level;
  }
  while (!running.empty()) waitForOne();
  return failed;
}

}  // namespace play
