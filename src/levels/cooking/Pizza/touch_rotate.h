// A tool that the player rotates to a target angle, such as a pizza cutter.
#ifndef LEVELS_COOKING_PIZZA_TOUCH_ROTATE_H
#define LEVELS_COOKING_PIZZA_TOUCH_ROTATE_H

#include "levels/toolkit/touch/finger_follower.h"

// A finger that goes down close to the tool rotates it about the tool's origin. A finger anywhere else, or right on the
// tool's origin, rotates it about the origin of the world. If `line` is set, its colour shows whether the angle is
// right.
class SingleToolTouchRotateScript : public FingerFollower {
 public:
  SingleToolTouchRotateScript() { pauses = Pause::WithSecondFinger; }

  Node line;  // optional; needs a child "Dashes"
  Vec toolBaseRotation, toolTargetRotation;
  // z: how far the tool can turn to either side of the target, in degrees.
  Vec moveLimitRotation = FromScene("moveLimitRotation", Vec(0, 0, 45));
  // z: largest deviation from the target that counts as aligned, in degrees.
  Vec checkLimitRotation = FromScene("checkLimitRotation", Vec(0, 0, 3));
  Callback<> RotateToTargetRotationAction;  // called when the tool is released while aligned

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
