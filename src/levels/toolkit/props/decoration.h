// Components for Christmas ornaments, and for nodes that tremble.
#ifndef LEVELS_TOOLKIT_PROPS_DECORATION_H
#define LEVELS_TOOLKIT_PROPS_DECORATION_H

#include "game/level.h"

enum class DecorationType { BigStar, Candy, Gingerbread, Bow, Socks, Star, Pompon };

// An ornament, and the places where it may hang. Ornaments of the same type share their places.
class Decoration : public Component {
 public:
  DecorationType decorationType = FromScene("decorationType", DecorationType::BigStar);
  std::vector<Node> shade;       // its outline at each place
  std::vector<Node> targetItem;  // its image at each place

  void AddOrder(int order) { object.SetOrder(order); }  // sets the draw order until ResetOrder
  void ResetOrder() { object.SetOrder(restingOrder_); }

 private:
  int restingOrder_ = object.Order();
};

// Makes the node tremble from StartShake to StopShake. Each StartShake picks a random direction.
class ShakeScript : public Component {
 public:
  void StartShake();
  void StopShake();

 private:
  std::optional<Timeline> trembling_;
};

#endif
