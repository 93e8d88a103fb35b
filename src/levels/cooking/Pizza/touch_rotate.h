// A cutter that is aimed.
#ifndef LEVELS_COOKING_PIZZA_TOUCH_ROTATE_H
#define LEVELS_COOKING_PIZZA_TOUCH_ROTATE_H

#include "levels/toolkit/touch/finger_follower.h"

// A finger that circles the middle of the world turns it; one that has gone down close to it takes it along. A line may
// tell by its colour whether the aim is right.
class SingleToolTouchRotateScript : public FingerFollower {
 public:
  SingleToolTouchRotateScript() { pauses = Pause::WithSecondFinger; }

  Node line;  // with the part "Dashes"
  Vec toolBaseRotation, toolTargetRotation;
  Vec moveLimitRotation = FromScene("moveLimitRotation", Vec(0, 0, 45));   // to either side of the target
  Vec checkLimitRotation = FromScene("checkLimitRotation", Vec(0, 0, 3));  // so near it is aligned
  Callback<> RotateToTargetRotationAction;                                 // it was let go there

  void Init(Callback<> aligned, Ref<Camera> camera = MainCamera());
  void CheckLineColor();

 private:
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;

  Vec PointOf(const Finger&) const;
  float Angle() const;
  bool IsAligned() const;
  void ShowLine(Color);

  Ref<Camera> camera_;
  float angleWhenPressed_ = 0;
  Vec pressed_, last_, centre_;
};

#endif
