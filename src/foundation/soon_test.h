// For tests: the game goes on until something is true that waits for other threads. On a busy machine they may not get
// their turn for seconds, however many frames go by.
#ifndef FOUNDATION_SOON_TEST_H
#define FOUNDATION_SOON_TEST_H

#include <chrono>
#include <thread>

#include "engine/run/frame.h"

template <class F> bool Soon(F isTrue) {
  using namespace std::chrono;
  for (auto end = steady_clock::now() + 60s; !isTrue() && steady_clock::now() < end; engine::NextFrameOfGame())
    std::this_thread::sleep_for(1ms);
  return isTrue();
}

#endif
