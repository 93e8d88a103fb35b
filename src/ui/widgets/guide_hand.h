// A hand that shows a gesture, again and again. Its thing holds a "Hand" and the "Ring" that its finger presses.
#ifndef UI_WIDGETS_GUIDE_HAND_H
#define UI_WIDGETS_GUIDE_HAND_H

#include "engine/engine.h"

class GuideHand : public Component {
 public:
  void Tap();
  void Move(std::vector<Vec> way, Seconds);  // on through these points, from the first one
  void Stop();

 private:
  Sequence KeepShowing(std::vector<Vec> way, Seconds);
  Sequence Press(bool isDown);

  Node hand_ = Child("Hand"), ring_ = Child("Ring");
  Awaitable showing_;
};

#endif
