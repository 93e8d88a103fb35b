// Where one tap lifts what moves, and another one says where it goes.
#ifndef LEVELS_SORTING_DRAG_BETWEEN_H
#define LEVELS_SORTING_DRAG_BETWEEN_H

#include "game/level.h"

// Whoever drags from the one to the other means both taps.
class DragBetween : public Component {
 public:
  Node parts;                           // what is below it can be tapped
  Callback<Node> tap;                   // the drag does as much as this
  std::function<Node()> lifted;         // by a tap
  std::function<Node()> waiting;        // the last one whose tap isn't answered yet
  std::function<bool(Node)> isWelcome;  // whether what is lifted may go there

 private:
  void EveryFrame(Seconds) override;
  void Take(Node from);
  void Give(Node from, Node to);
  Node PartAt(Vec point) const;
};

#endif
