/*
 * Times the frames of a level while its play script runs, and prints the median and the longest.
 * The run over all levels waits for each level's process before it starts the next, so that they
 * don't compete for the processor.
 */
#include "play/times.h"

#include <sys/wait.h>

#include <algorithm>
#include <cstdio>
#include <iostream>

#include "engine/draw/gpu.h"
#include "engine/run/frame.h"
#include "play/alone.h"
#include "play/game.h"
#include "play/milliseconds.h"
#include "play/script.h"

namespace play {

int TimeLevel(const std::string& level) {
  draw::Open(draw::Display::Hidden, {1125, 2436});
  std::vector<double> frames;
  Hand hand([&] {
    double time = Milliseconds(NextFrameAtOnce);
    if (!IsWon()) frames.push_back(time);
  });
  std::string failure = Play(ReadScriptOf(level), hand);
  if (!failure.empty()) {
    std::cerr << failure << "\n";
    return 1;
  }
  // This must come before nth_element, which reorders the frames. The index gives the moment at 60
  // frames a second: index 90 is 1.5 s.
  auto longest = std::ranges::max_element(frames);
  double at = double(longest - frames.begin()) / 60, most = *longest;
  std::ranges::nth_element(frames, frames.begin() + frames.size() / 2);
  std::printf("%-24s usually %.3f ms, at most %.3f ms, after %.1f s\n", level.c_str(), frames[frames.size() / 2], most,
              at);
  return 0;
}

int TimeLevels() {
  int failures = 0, result;
  for (const std::string& level : Levels()) {
    RunAlone("times", level);
    wait(&result);
    failures += result != 0;
  }
  return failures ? 1 : 0;
}

}  // namespace play
