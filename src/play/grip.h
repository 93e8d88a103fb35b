// Drags a node as a person does. People watch the node, not their finger: the node may lag behind the finger or hang
// above it.
#ifndef PLAY_GRIP_H
#define PLAY_GRIP_H

#include "engine/node.h"
#include "play/hand.h"

namespace play {

// Use a Grip from when the finger has gone down until it is lifted. Without a node, or with leadsFinger, the Grip moves
// the finger itself to the target. With leadsFinger, it also takes longer to notice that the node doesn't follow.
class Grip {
 public:
  Grip(Hand& hand, Node node, bool leadsFinger = false) : hand_(hand), node_(node), leadsFinger_(leadsFinger) {}
  Vec Point() const;
  void Lead(Vec want);   // moves the node towards this point of the screen, for one frame
  void Carry(Vec goal);  // moves the node all the way to this point, smoothly
  bool IsLost() const;   // the node has followed the finger, but no longer does: the level has taken it
  bool IsEmpty() const;  // there was a node, but it is gone or doesn't follow the finger

 private:
  // Whether the node has followed the finger for more than four frames. Fewer may be a coincidence, while the node
  // rises to the finger.
  bool HasFollowed() const { return framesFollowed_ > 4; }
  bool IsAway() const;
  void SeeWhetherItFollows();

  Hand& hand_;
  const Node node_;
  const bool leadsFinger_;
  Vec last_, asked_;
  int framesFollowed_ = 0;
  int framesLeftBehind_ = 0;  // frames in which the finger has moved, but not the node
};

}  // namespace play
#endif
