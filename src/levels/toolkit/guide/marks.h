// The tick and the cross.
#ifndef LEVELS_TOOLKIT_GUIDE_MARKS_H
#define LEVELS_TOOLKIT_GUIDE_MARKS_H

#include "game/level.h"

// On a thing with the parts "Right" and "Wrong". A new mark takes the place of the one before.
class Marks : public Component {
 public:
  Awaitable PlayRightAnimation();  // a level may wait for it: it ends in its time, also if a cross comes between
  Awaitable PlayWrongAnimation() { return shown_ = Wobble(cross_); }
  void CloseWrongAnimation();

 private:
  Sequence Wobble(Node mark);

  Node tick_ = Child("Right"), cross_ = Child("Wrong");
  Seconds firstBeat_ = FromScene("firstBeat", 0.5s);
  Sequence shown_;
};

#endif
