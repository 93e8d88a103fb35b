// For tests: functions that let the game run for a while.
#ifndef ENGINE_RUN_FRAMES_TEST_H
#define ENGINE_RUN_FRAMES_TEST_H

#include <cmath>

#include "engine/run/frame.h"
#include "engine/sequence.h"

inline void Frames(int count) {
  for (int i = 0; i < count; i++) engine::NextFrameOfGame();
}

inline void Wait(engine::Seconds time) { Frames(int(std::lround(time.count() * 60))); }

inline int FramesUntilEnd(const engine::Awaitable& awaited) {
  int frames = 0;
  for (; awaited.IsRunning() && frames < 1000; frames++) engine::NextFrameOfGame();
  return frames;
}

// Runs the game until the condition is true, for at most this much game time. Returns whether it is true.
bool Soon(auto isTrue, engine::Seconds limit = std::chrono::minutes(1)) {
  for (int i = 0; i < 60 * limit.count() && !isTrue(); i++) engine::NextFrameOfGame();
  return isTrue();
}

#endif
