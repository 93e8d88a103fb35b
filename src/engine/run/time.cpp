#include "engine/time.h"

#include <chrono>
#include <ctime>

#include "engine/inside.h"
#include "engine/run/clock.h"

namespace engine {

namespace {

std::function<std::int64_t()> wallClock;

Seconds Reckon(std::int64_t frames) { return Seconds(double(frames) / inside::framesPerSecond); }

}  // namespace

Seconds GameTime() { return Reckon(inside::clock.gameFrame); }
Seconds TimeSinceStart() { return Reckon(inside::clock.realFrame); }
void SetClockRunning(bool isRunning) { inside::clock.isOn = isRunning; }
bool IsClockRunning() { return inside::clock.IsRunning(); }
Lasting PauseGame() {
  inside::clock.timesStopped++;
  return Lasting([] { inside::clock.timesStopped--; });
}

void SetWallClock(std::function<std::int64_t()> clock) { wallClock = std::move(clock); }

std::int64_t UnixMilliseconds() {
  if (wallClock) return wallClock();
  auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count();
}

DateTime LocalTime(std::int64_t unixSeconds) {
  std::time_t time = unixSeconds;
  std::tm parts{};
  localtime_r(&time, &parts);
  return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec};
}

}  // namespace engine
