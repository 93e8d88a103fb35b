// Drags a thing as a person does. People watch the thing, not their finger: the thing may lag behind or hang above it.
#ifndef PLAY_GRIP_H
#define PLAY_GRIP_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// Use it from when the finger has gone down until it is lifted. Without a thing, or with leadsFinger, it moves the
// finger itself to the target, and it takes longer to notice that the thing doesn't follow.
class Grip {
 public:
  Grip(Hand& hand, Node thing, bool leadsFinger = false) : hand_(hand), thing_(thing), leadsFinger_(leadsFinger) {}
  Vec Point() const;
  void Lead(Vec want);   // moves towards this point of the screen, for one frame
  void Carry(Vec goal);  // moves all the way to this point, smoothly
  bool IsLost() const;   // the thing has followed, but no longer does: the level has taken it
  bool IsEmpty() const;  // there was a thing, but it is gone or doesn't follow

 private:
  // A few frames may be a coincidence, while the thing rises to the finger.
  bool HasFollowed() const { return framesFollowed_ > 4; }
  bool IsAway() const;
  void SeeWhetherItFollows();

  Hand& hand_;
  const Node thing_;
  const bool leadsFinger_;
  Vec last_, asked_;
  int framesFollowed_ = 0;
  int framesLeftBehind_ = 0;  // frames in which the finger has moved, but not the thing
};

}  // namespace play
#endif
