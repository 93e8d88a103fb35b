// What most tests do between two looks.
#ifndef TESTS_FRAMES_H
#define TESTS_FRAMES_H

#include "engine/run/frame.h"

inline void Frames(int count) {
  for (int i = 0; i < count; i++) engine::NextFrameOfGame();
}

#endif
