// A hand that shows a gesture, again and again. Its thing holds a "Hand" and the "Ring" that its finger presses. While
// the player makes a gesture it is out of the way.
#ifndef UI_WIDGETS_GUIDE_HAND_H
#define UI_WIDGETS_GUIDE_HAND_H

#include "engine/engine.h"

class GuideHand : public Component {
 public:
  void Tap();
  // On through these points, from the first one. It may begin a little later.
  void Move(std::vector<Vec> path, Seconds, Seconds after = 0s);
  void Stop();
  const std::vector<Vec>& Path() const { return path_; }  // seen from its thing; a tap is one point
  Seconds Time() const { return time_; }
  Vec Drawn() const;  // how far it has drawn by now what its finger presses, in its camera's world

 private:
  void EveryFrame(Seconds) override;
  Sequence KeepShowing(Seconds after);
  Sequence Press(bool isDown);

  Node hand_ = Child("Hand"), ring_ = Child("Ring");
  std::vector<Vec> path_;
  Seconds time_ = 0s;
  bool isPressing_ = false;
  Awaitable showing_;
  Seconds untilBack_ = 0s;
};

#endif
