// A touch turns a piece at once, always the same way round. If it becomes a drag that leads around the piece's middle
// the other way, the piece has to go there instead.
#ifndef PUZZLES_DRAGGED_TURN_H
#define PUZZLES_DRAGGED_TURN_H

#include "engine/engine.h"

class DraggedTurn {
 public:
  DraggedTurn() = default;
  DraggedTurn(Node piece, const Finger& finger, bool clockwise)  // as the touch has turned it
      : piece_(piece), start_(finger.WorldPoint()), clockwise_(clockwise) {}

  // The piece, as soon as the finger goes against its turn. That is told once.
  Node AgainstTurn(const Finger& finger) {
    constexpr float leastArm = 0.15;  // a drag straight through the middle leads no way round
    if (!piece_ || !finger.isSwiping) return {};
    const Vec grip = start_ - piece_.Position(), way = finger.WorldPoint() - start_;
    const float arm = (grip.x * way.y - grip.y * way.x) / Length(way);
    if (!(std::abs(arm) > leastArm)) return {};
    const Node piece = std::exchange(piece_, {});
    return (arm < 0) == clockwise_ ? Node() : piece;
  }

 private:
  Node piece_;
  Vec start_;
  bool clockwise_ = false;
};

#endif
