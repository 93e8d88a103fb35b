// Tells of a frame without an end: a rule that never waits.
#ifndef PLAY_WATCHDOG_H
#define PLAY_WATCHDOG_H

#include <string>

#include "engine/values.h"

namespace play {

using namespace engine;

// As long as it is there, and one at a time. What takes ten ticks of the processor's time in one frame is told of, with
// the functions that it is in. It may only be slow, and so it has fifty more until the program ends. How busy the
// machine is makes no difference.
class Watchdog {
 public:
  explicit Watchdog(std::string level, Seconds tick = 1s);
  ~Watchdog();
  Watchdog(const Watchdog&) = delete;
  Watchdog& operator=(const Watchdog&) = delete;
};

}  // namespace play
#endif
