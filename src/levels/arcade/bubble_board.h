// Bubbles to press, one after another or in one go.
#ifndef LEVELS_ARCADE_BUBBLE_BOARD_H
#define LEVELS_ARCADE_BUBBLE_BOARD_H

#include "game/level.h"

// How a bubble looks when it is pressed is hidden in its parts. "Pop" is what flies off it.
class BubbleBoard : public BaseController {
 protected:
  Sequence PressAll(std::vector<Node> bubbles);
  virtual void Press(Node bubble);
  virtual Node PressedLook(Node bubble) { return bubble.Child(0); }

 private:
  Ref<Particles> burst_ = Child("Pop");
  size_t pressed_ = 0;
};

#endif
