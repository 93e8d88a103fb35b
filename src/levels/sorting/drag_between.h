// Where one tap chooses what moves, and another one where it goes.
#ifndef LEVELS_SORTING_DRAG_BETWEEN_H
#define LEVELS_SORTING_DRAG_BETWEEN_H

#include "game/level.h"

// Whoever drags from the one to the other means both.
class DragBetween : public Component {
 public:
  Node parts;                  // what is below it
  Callback<Node> taken;        // a drag has begun on this one
  Callback<Node, Node> given;  // and has ended on another one

 private:
  void EveryFrame(Seconds) override;
  Node PartAt(Vec point) const;
};

#endif
