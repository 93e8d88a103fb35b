// Test fixture for a player who is quick and not thorough
#ifndef LEVELS_CLEANING_CARELESS_HAND_TEST_H
#define LEVELS_CLEANING_CARELESS_HAND_TEST_H

#include "levels/toolkit/level_test.h"

struct Careless : InLevel {
  using InLevel::InLevel;
  Node The(const char* name) const { return level.Child(name); }
  bool Sees(const char* name) const { return The(name) && The(name).IsShown(); }
  void Tap(const char* name) { Press(The(name).Position()), Lift(); }

  // Drags the tool over the area in one zigzag that turns before the edges, then waits until the tool has flown back.
  void Scribble(const char* tool, Rect over, int strokes, Vec speed = {1, 1}) {
    const Vec start = The(tool).Position();
    Vec at = start;
    Press(start);
    for (int turn = 0; turn <= strokes; turn++) {
      const Vec goal(over.x + (turn % 2 ? over.width - 0.5f : 0.5f),
                     over.y + over.height - 0.4f - (over.height - 0.8f) * float(turn) / float(strokes));
      for (int step = 1; step <= 10; step++) {
        const Vec way = at + (goal - at) * (float(step) / 10) - start;
        Move(start + Vec(way.x / speed.x, way.y / speed.y));
      }
      at = goal;
    }
    Lift();
    Frames(70);
  }
};

#endif
