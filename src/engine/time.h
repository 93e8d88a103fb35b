// The game's clocks: game time, which can be paused; real time since the start; and the date and time of day.
#ifndef ENGINE_TIME_H
#define ENGINE_TIME_H

#include <cstdint>
#include <functional>

#include "engine/values.h"

namespace engine {

class Lasting;

Seconds GameTime();          // since the start, without pauses
Seconds TimeSinceStart();    // real time: also passes while the game is paused
void SetClockRunning(bool);  // false pauses the game
bool IsClockRunning();       // false while the game is paused, also by PauseGame()
Lasting PauseGame();         // pauses the game until the handle is destroyed, even if SetClockRunning(true) is called

// Physics has a fixed step of its own: 0.02 s, unless a level needs a shorter one.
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
// For tests; an empty function restores the real clock
void SetWallClock(std::function<std::int64_t()> unixMilliseconds);

}  // namespace engine
#endif
