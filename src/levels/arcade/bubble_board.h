// Base of levels in which the player presses bubbles, one by one or by rubbing over them.
#ifndef LEVELS_ARCADE_BUBBLE_BOARD_H
#define LEVELS_ARCADE_BUBBLE_BOARD_H

#include "game/level.h"

// The children of a bubble show it pressed, and are hidden until then. "Pop" is the particle effect of a press.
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
