// For tests: taps a node once, whatever covers it. ByTouch, however, waits until a player could tap it.
#ifndef PLAY_TAP_TEST_H
#define PLAY_TAP_TEST_H

#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "play/stage.h"

namespace play {

inline void Tap(Node node, int framesAfter) {
  PressFinger(0, ScreenPointOf(node));
  Frames(2);
  LiftFinger(0);
  Frames(framesAfter);
}

}  // namespace play
#endif
