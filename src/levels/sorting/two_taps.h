// For moves that take two taps: the first lifts something, the second chooses where it goes. A drag does both.
#ifndef LEVELS_SORTING_TWO_TAPS_H
#define LEVELS_SORTING_TWO_TAPS_H

#include <deque>
#include <map>

#include "game/level.h"

// Taps and drags are queued, and answered in their order as soon as the parts that they concern are at rest.
class TwoTaps : public Component {
 public:
  Node parts;                            // its children can be tapped, if they or their descendants have a collider
  Callback<Node> onTap;                  // called for each tapped part, and for the first and the last part of a drag
  std::function<Node()> getLifted;       // the part that a first tap has lifted, or empty
  std::function<bool(Node)> isAtRest;    // whether the part is at rest; taps on a moving part have to wait
  std::function<bool(Node)> canReceive;  // whether what was lifted may go to the given part
  // The parts themselves are lifted, not objects in them. A lifted or moving part can then also be tapped just below
  // its foot, where it stood before.
  bool liftsParts = false;

  void Forget() { waiting_.clear(); }
  void AnswerAll();  // answers the whole queue at once, also for parts that aren't at rest

 private:
  struct Request {
    Node from, to;            // `from` is empty for a tap
    bool isRepeated = false;  // the same part was tapped just before, and that tap is still waiting
    Seconds time = GameTime();
  };
  struct Drag {
    Node from;
    bool hasLifted = false;
  };
  void EveryFrame(Seconds) override;
  void TakeDrags();
  void Enqueue(Request);
  bool IsReady(const Request&) const;
  void AnswerNext();
  Node PartAt(Vec screenPoint) const;
  Node PartWithColliderAt(Vec point) const;

  std::map<int, Drag> drags_;  // the current drag of each finger, by finger index
  std::deque<Request> waiting_;
  Node liftedLate_;  // the part that the last tap has lifted, if that tap had to wait
  Seconds answeredAt_ = 0s;
};

#endif
