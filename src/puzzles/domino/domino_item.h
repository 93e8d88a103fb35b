// One domino. When it is pushed, it pushes the dominoes near it, changes its colour, and stays as it has fallen.
#ifndef PUZZLES_DOMINO_DOMINO_ITEM_H
#define PUZZLES_DOMINO_DOMINO_ITEM_H

#include "engine/space.h"
#include "game/level.h"
#include "puzzles/domino/item_data.h"

namespace Domino {

constexpr float ItemFallForce = 4;  // base value for the forces of the ball and of the dominoes

class DominoItem : public Component {
 public:
  DominoItem();
  void Stand(const ItemData&, Callback<> whenFalling);
  void FallDown(Vec forceDir, float fallForce);      // pushed by the ball
  void AddFallForce(Vec forceDir, float fallForce);  // pushed by another domino

 private:
  void Topple(Vec force);
  void WhenMet(Ref<Collider>) override;
  void EveryFrame(Seconds) override;
  Sequence ColorAnim();

  Ref<Body3D> body_ = object.Add<Body3D>();
  Node tile_ = Child("Tile");
  ItemData data_;
  Callback<> whenFalling_;
  Lasting whenKnocked_, whenWon_;
  enum { Upright, Falling, Resting } state_ = Upright;
  bool canFall_ = true;  // false after the first push; from then on it pushes others
  float preAngle_ = 0;   // tilt in degrees when the domino last moved
  Seconds timer_{};      // time since it last moved
};

}  // namespace Domino
#endif
