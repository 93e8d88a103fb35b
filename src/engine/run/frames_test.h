// For tests: what most of them do between two looks.
#ifndef ENGINE_RUN_FRAMES_TEST_H
#define ENGINE_RUN_FRAMES_TEST_H

#include "engine/run/frame.h"

inline void Frames(int count) {
  for (int i = 0; i < count; i++) engine::NextFrameOfGame();
}

#endif
