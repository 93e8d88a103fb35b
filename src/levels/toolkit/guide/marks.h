// The tick and the cross, which tell right moves from wrong ones.
#ifndef LEVELS_TOOLKIT_GUIDE_MARKS_H
#define LEVELS_TOOLKIT_GUIDE_MARKS_H

#include "engine/messages.h"
#include "game/level.h"

// Attach it to a node with the children "Right" and "Wrong". A new mark replaces the one before, and both disappear
// when the level is won.
class Marks : public Component {
 public:
  Awaitable PlayRightAnimation();  // ends after a fixed time, even if a cross replaces the tick
  Awaitable PlayWrongAnimation() { return shown_ = Wobble(cross_); }
  void CloseWrongAnimation();

 private:
  Sequence Wobble(Node mark);
  void Clear();

  Node tick_ = Child("Right"), cross_ = Child("Wrong");
  Seconds firstBeat_ = FromScene("firstBeat", 0.5s);
  Sequence shown_;
  Lasting whenWon_ = Listen("Level_Won", {this, &Marks::Clear});
};

#endif
