// The tick and the cross.
#ifndef LEVELS_TOOLKIT_GUIDE_MARKS_H
#define LEVELS_TOOLKIT_GUIDE_MARKS_H

#include "game/level.h"

// On a thing with the parts "Right" and "Wrong". A new mark takes the place of the one before.
class Marks : public Component {
 public:
  Awaitable PlayRightAnimation() { return shown_ = Wobble(rightTrans); }
  Awaitable PlayWrongAnimation() { return shown_ = Wobble(wrongTrans); }

 private:
  Sequence Wobble(Node mark);

  Node rightTrans = Child("Right"), wrongTrans = Child("Wrong");
  Seconds firstBeat = FromScene("firstBeat", 0.5s);
  Sequence shown_;
};

#endif
