// Reports a frame that never ends, because a level's rules loop without waiting.
#ifndef PLAY_WATCHDOG_H
#define PLAY_WATCHDOG_H

#include <string>

#include "engine/values.h"

namespace play {

using namespace engine;

// Works until it is destroyed; there may be only one at a time. Prints the call stack if a frame has taken ten ticks.
// Ends the program only after sixty, in case the frame is merely slow. A tick is measured in processor time of this
// thread, so other programs on a busy machine make no difference.
class Watchdog {
 public:
  explicit Watchdog(std::string level, Seconds tick = 1s);
  ~Watchdog();
  Watchdog(const Watchdog&) = delete;
  Watchdog& operator=(const Watchdog&) = delete;
};

}  // namespace play
#endif
