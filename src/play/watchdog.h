// Reports a frame that never ends, because a level's rules loop without waiting.
#ifndef PLAY_WATCHDOG_H
#define PLAY_WATCHDOG_H

#include <string>

#include "engine/values.h"

namespace play {

using namespace engine;

// Works until it is destroyed; there may be only one at a time. If a frame has taken ten ticks of processor time,
// prints the call stack. The program is ended only after fifty more ticks, in case the frame is merely slow. Other
// programs on a busy machine make no difference, because only this program's processor time counts.
class Watchdog {
 public:
  explicit Watchdog(std::string level, Seconds tick = 1s);
  ~Watchdog();
  Watchdog(const Watchdog&) = delete;
  Watchdog& operator=(const Watchdog&) = delete;
};

}  // namespace play
#endif
