// The game's clocks. They count frames, from which all times are calculated.
#ifndef ENGINE_RUN_CLOCK_H
#define ENGINE_RUN_CLOCK_H

#include <cstdint>

namespace engine::inside {

constexpr int framesPerSecond = 60;

struct Clock {
  std::int64_t realFrame = 0;
  std::int64_t gameFrame = 0;  // doesn't advance while the game is paused
  bool isOn = true;            // set by SetClockRunning
  int timesStopped = 0;
  bool IsRunning() const { return isOn && timesStopped == 0; }
};
inline Clock clock;

// Restarts the interval until the next physics step, so that a level doesn't depend on what was played before
void BeginStepsAnew();

}  // namespace engine::inside
#endif
