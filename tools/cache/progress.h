// Progress reports of slow build steps.
#ifndef CACHE_PROGRESS_H
#define CACHE_PROGRESS_H

#include <unistd.h>

#include <cstdlib>
#include <string>

namespace cache {

// Writes a line like "Drawing pictures: 3 of 700" to the file descriptor that CALMO_PROGRESS names, if it is set.
inline void TellProgress(const char* work, int done, int all) {
  const char* listener = std::getenv("CALMO_PROGRESS");
  const std::string line = std::string(work) + ": " + std::to_string(done) + " of " + std::to_string(all) + "\n";
  if (listener) [[maybe_unused]]
    auto written = write(std::atoi(listener), line.data(), line.size());
}

}  // namespace cache
#endif
