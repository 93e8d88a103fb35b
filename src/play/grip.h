// A thing in a player's hand. People look at the thing, not at their finger: it may run ahead, or hang above.
#ifndef PLAY_GRIP_H
#define PLAY_GRIP_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// From when the finger has gone down until it is lifted. Without a thing it leads the finger itself, and so does
// whoever looks only where that is. They also take longer to see that nothing comes along.
class Grip {
 public:
  Grip(Hand& hand, Node thing, bool leadsFinger = false) : hand_(hand), thing_(thing), leadsFinger_(leadsFinger) {}
  Vec Point() const;
  void Lead(Vec want);   // for one frame
  void Carry(Vec goal);  // all the way, gently
  bool IsLost() const;   // the level has taken it: people let go
  bool IsEmpty() const;  // there was a thing, and it is gone or stays behind

 private:
  bool HasFollowed() const { return framesFollowed_ > 4; }  // not just by chance, while it was lifted
  bool IsAway() const;
  void SeeWhetherItFollows();

  Hand& hand_;
  const Node thing_;
  const bool leadsFinger_;
  Vec last_, asked_;
  int framesFollowed_ = 0;
  int framesLeftBehind_ = 0;  // the finger has moved, and the thing has not followed
};

}  // namespace play
#endif
