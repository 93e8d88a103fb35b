// Steps of the build that take long tell how far they are.
#ifndef CACHE_PROGRESS_H
#define CACHE_PROGRESS_H

#include <unistd.h>

#include <cstdlib>
#include <string>

namespace cache {

// "Drawing pictures: 3 of 700", to whoever has started the build and listens
inline void TellProgress(const char* work, int done, int all) {
  const char* listener = std::getenv("CALMO_PROGRESS");
  const std::string line = std::string(work) + ": " + std::to_string(done) + " of " + std::to_string(all) + "\n";
  if (listener) [[maybe_unused]]
    auto written = write(std::atoi(listener), line.data(), line.size());
}

}  // namespace cache
#endif
