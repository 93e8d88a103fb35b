// What is done is glad: one thing hops after the other.
#ifndef LEVELS_TOOLKIT_PROPS_HOPS_H
#define LEVELS_TOOLKIT_PROPS_HOPS_H

#include "engine/engine.h"

struct Hops {
  float height;  // in units of their parent
  Seconds up = 0.2s, apart = 0.1s;
};

// It tells how long that takes: co_await FinishAfter(HopInTurn(books, {.height = 0.5}));
inline Seconds HopInTurn(const std::vector<Node>& things, Hops how) {
  Seconds later = 0s;
  for (Node thing : things) {
    thing.LocalMoveTo({.y = how.height}, how.up).Relative().Delay(later).ThereAndBack();
    later += how.apart;
  }
  return later + 2 * how.up;
}

#endif
