// A hand that shows a gesture in a loop. Its node needs the children "Hand" and "Ring", which marks the pressed point.
// The hand is hidden while the player moves a finger.
#ifndef UI_WIDGETS_GUIDE_HAND_H
#define UI_WIDGETS_GUIDE_HAND_H

#include "engine/engine.h"

class GuideHand : public Component {
 public:
  void Tap();
  // Moves the hand along these points, in local space. `after` delays the first round.
  void Move(std::vector<Vec> path, Seconds, Seconds after = 0s);
  void Stop();
  const std::vector<Vec>& Path() const { return path_; }  // in local space; a tap has one point
  Seconds Time() const { return time_; }
  // The pressing hand's offset from the start of the path, in world space; zero while it doesn't press
  Vec Drawn() const;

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
