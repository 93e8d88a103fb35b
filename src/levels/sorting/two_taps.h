// The first tap lifts what moves, the second says where it goes; or a drag does both.
#ifndef LEVELS_SORTING_TWO_TAPS_H
#define LEVELS_SORTING_TWO_TAPS_H

#include <deque>
#include <map>

#include "game/level.h"

// Nothing that the player asks for is lost: it is answered in its order, once its parts are at rest.
class TwoTaps : public Component {
 public:
  Node parts;                            // what is below it can be tapped, where it has a collider
  Callback<Node> onTap;                  // answers one; a drag does as much as this
  std::function<Node()> getLifted;       // by a tap
  std::function<bool(Node)> isAtRest;    // else what is asked of it waits
  std::function<bool(Node)> canReceive;  // whether what is lifted may go there

  void Forget() { waiting_.clear(); }
  void AnswerAll();  // at once, before their parts are at rest

 private:
  struct Wish {
    Node from, to;            // a tap has no from
    bool isRepeated = false;  // a tap on the same part waited already
  };
  struct Drag {
    Node from;
    bool hasLifted = false;
  };
  void EveryFrame(Seconds) override;
  void TakeDrags();
  void Hear(Wish);
  bool IsReady(const Wish&) const;
  void AnswerNext();
  Node PartAt(Vec point) const;

  std::map<int, Drag> drags_;  // by the number of their finger
  std::deque<Wish> waiting_;
};

#endif
