// What hangs on a tree, and what trembles.
#ifndef LEVELS_TOOLKIT_PROPS_DECORATION_H
#define LEVELS_TOOLKIT_PROPS_DECORATION_H

#include "game/level.h"

enum class DecorationType { BigStar, Candy, Gingerbread, Bow, Socks, Star, Pompon };

// An ornament, and where it may hang. Those of one type share their places.
class Decoration : public Component {
 public:
  DecorationType decorationType = FromScene("decorationType", DecorationType::BigStar);
  std::vector<Node> shade;       // its outline in each place
  std::vector<Node> targetItem;  // how it looks there

  void AddOrder(int order) { object.SetOrder(order); }  // above all that were taken before
  void ResetOrder() { object.SetOrder(restingOrder_); }

 private:
  int restingOrder_ = object.Order();
};

// Trembles as long as it is wanted, each time in another direction.
class ShakeScript : public Component {
 public:
  void StartShake();
  void StopShake();

 private:
  std::optional<Timeline> trembling_;
};

#endif
