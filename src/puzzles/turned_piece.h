// A piece that each tap turns on by a step. One that comes while it still turns isn't lost: it goes on from there.
// Steps below 0 turn it clockwise.
#ifndef PUZZLES_TURNED_PIECE_H
#define PUZZLES_TURNED_PIECE_H

#include "engine/geometry.h"
#include "game/level.h"

class TurnedPiece : public Component {
 public:
  // Who waits for a turn that is overtaken by the next ends there.
  Tween TurnOn(float step, Seconds time) {
    object.StopMoving();
    angle_ = std::fmod(angle_ + step + 360, 360.0f);
    const float now = object.LocalAngles().z;
    const float round = step < 0 ? (angle_ < now ? 0 : -360) : (angle_ > now ? 0 : 360);
    return object.LocalRotateTo({.z = angle_ + round}, time).FullTurn();
  }
  bool IsGoingHome() const { return angle_ == 0 && !IsUpright(); }
  bool IsUpright() const { return angle_ == 0 && AngleBetween(object.LocalAngles(), {}) == 0; }

  static bool AreUpright(const std::vector<Node>& pieces) {
    return std::ranges::all_of(pieces, [](Node piece) { return piece.Get<TurnedPiece>()->IsUpright(); });
  }

 private:
  float angle_ = object.LocalAngles().z;  // where it goes
};

#endif
