// Frames are counted; times are reckoned from them.
#ifndef ENGINE_RUN_CLOCK_H
#define ENGINE_RUN_CLOCK_H

#include <cstdint>

namespace engine::inside {

constexpr int framesPerSecond = 60;

struct Clock {
  std::int64_t realFrame = 0;
  std::int64_t gameFrame = 0;  // stands still while the game does
  bool isOn = true;            // the time scale
  int timesStopped = 0;
  bool IsRunning() const { return isOn && timesStopped == 0; }
};
inline Clock clock;

void BeginStepsAnew();  // the next physics step is a whole one away, whatever was played before

}  // namespace engine::inside
#endif
