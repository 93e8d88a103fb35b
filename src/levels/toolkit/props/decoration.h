// What hangs on a tree, and what trembles.
#ifndef LEVELS_TOOLKIT_PROPS_DECORATION_H
#define LEVELS_TOOLKIT_PROPS_DECORATION_H

#include "game/level.h"

enum class DecorationType { BigStar, Candy, Gingerbread, Bow, Socks, Star, Pompon };

// An ornament, and where it may hang. Those of one type share their places.
class Decoration : public Component {
 public:
  DecorationType decorationType_ = FromScene("decorationType", DecorationType::BigStar);
  std::vector<Node> shade_;       // its outline in each place
  std::vector<Node> targetItem_;  // how it looks there

  void AddOrder(int order) { object.SetOrder(order); }  // above all that were taken before
  void ResetOrder() { object.SetOrder(baseOrder); }
  void ShowShades(bool areShown);

 private:
  int baseOrder = object.Order();
};

// Trembles as long as it is wanted, each time in another direction.
class ShakeScript : public Component {
 public:
  void StartShake();
  void StopShake();

 private:
  std::optional<Timeline> shakeSequence;
};

#endif
