// One domino: it is knocked or pushed, pushes those that it comes near, changes its colour, and stays as it lies.
#ifndef PUZZLES_DOMINO_DOMINO_ITEM_H
#define PUZZLES_DOMINO_DOMINO_ITEM_H

#include "engine/space.h"
#include "game/level.h"
#include "puzzles/domino/item_data.h"

namespace Domino {

constexpr float ItemFallForce = 4;  // all knocks and pushes are measured by it

class DominoItem : public Component {
 public:
  DominoItem();
  void Stand(const ItemData&, Callback<> whenFalling);
  void FallDown(Vec forceDir, float fallForce);      // the ball has hit it
  void AddFallForce(Vec forceDir, float fallForce);  // a neighbour has

 private:
  void Topple(Vec force);
  void WhenMet(Ref<Collider>) override;
  void EveryFrame(Seconds) override;
  Sequence ColorAnim();

  Ref<SpaceBody> body_ = object.Add<SpaceBody>();
  Node tile_ = Child("Tile");
  ItemData data_;
  Callback<> whenFalling_;
  Lasting whenKnocked_, whenWon_;
  enum { Upright, Falling, Resting } state_ = Upright;
  bool canFall_ = true;  // only once; after that it pushes others
  float preAngle_ = 0;   // its tilt when it last moved
  Seconds timer_{};      // since then
};

}  // namespace Domino
#endif
