// The tick and the cross.
#ifndef LEVELS_TOOLKIT_GUIDE_MARKS_H
#define LEVELS_TOOLKIT_GUIDE_MARKS_H

#include "engine/messages.h"
#include "game/level.h"

// On a thing with the parts "Right" and "Wrong". A new mark takes the place of the one before, and none is
// seen over the finished picture.
class Marks : public Component {
 public:
  Awaitable PlayRightAnimation();  // a level may wait for it: it ends in its time, also if a cross comes between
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
