// The three clocks: the game's, which can stand still; real time since the start; and the one on the wall.
#ifndef ENGINE_TIME_H
#define ENGINE_TIME_H

#include <cstdint>
#include <functional>

#include "engine/values.h"

namespace engine {

class Lasting;

Seconds GameTime();        // since the start
Seconds TimeSinceStart();  // goes on while the game stands still
void SetTimeScale(float);  // 1, or 0: the game stands still
float TimeScale();
Lasting PauseGame();  // it stands still as long as somebody keeps one of these, whatever the scale

// Physics goes on in steps of its own, 0.02 s unless a level needs finer ones.
void SetPhysicsStep(Seconds);
Seconds PhysicsStep();

std::int64_t UnixMilliseconds();
inline std::int64_t UnixSeconds() { return UnixMilliseconds() / 1000; }
struct DateTime {
  int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
  bool operator==(const DateTime&) const = default;
};
DateTime LocalTime(std::int64_t unixSeconds);
inline DateTime Now() { return LocalTime(UnixSeconds()); }
void SetWallClock(std::function<std::int64_t()> unixMilliseconds);  // for tests; nothing: the machine's

}  // namespace engine
#endif
