// Reports a frame that never ends, because a level's rules loop without waiting.
#ifndef PLAY_WATCHDOG_H
#define PLAY_WATCHDOG_H

#include <string>

#include "engine/values.h"

namespace play {

using namespace engine;

// Watches until it is destroyed; there may be only one at a time. If a frame has taken ten ticks of processor time, the
// functions that it is in are printed. It may only be slow, so the program ends fifty ticks later. Since only the
// program's own processor time counts, a busy machine makes no difference.
class Watchdog {
 public:
  explicit Watchdog(std::string level, Seconds tick = 1s);
  ~Watchdog();
  Watchdog(const Watchdog&) = delete;
  Watchdog& operator=(const Watchdog&) = delete;
};

}  // namespace play
#endif
