#include "levels/cooking/Pizza/touch_rotate.h"

#include "engine/geometry.h"

constexpr float tooClose = 0.3;  // so near to the tool's origin, even a small movement would be a large rotation
constexpr const char *idle = "#58aef0", *wrong = "#f4574a", *right = "#2fbf5f";

void SingleToolTouchRotateScript::Init(Callback<> aligned, Ref<Camera> camera) {
  RotateToTargetRotationAction = std::move(aligned);
  camera_ = camera;
  object.SetAngles(toolBaseRotation);
  ShowLine(idle);
  EnableTouchInput();
}

void SingleToolTouchRotateScript::HandleGrab(const Finger& finger) {
  FingerFollower::HandleGrab(finger);
  pressed_ = last_ = PointOf(finger);
  angleWhenPressed_ = Angle();
  const Vec tool(object.Position().x, object.Position().y);
  const float toTool = Length(pressed_ - tool);
  centre_ = toTool > tooClose && 2 * toTool < Length(pressed_) ? tool : Vec();
  CheckLineColor();
}

void SingleToolTouchRotateScript::HandleDrag(const Finger& finger) {
  if (Length(PointOf(finger) - last_) <= 0.1f) return;
  last_ = PointOf(finger);
  const float angle = std::remainder(angleWhenPressed_ + SignedAngle(pressed_ - centre_, last_ - centre_), 360.f);
  const float target = toolTargetRotation.z, limit = moveLimitRotation.z;
  object.SetAngles({.z = std::clamp(angle, target - limit, target + limit)});
  CheckLineColor();
}

void SingleToolTouchRotateScript::HandleRelease(const Finger& finger) {
  FingerFollower::HandleRelease(finger);
  if (!IsAligned()) return ShowLine(idle);
  object.SetAngles(toolTargetRotation);
  RotateToTargetRotationAction();
}

Vec SingleToolTouchRotateScript::PointOf(const Finger& finger) const {
  Vec point = camera_->ToWorld(finger.position);
  return {point.x, point.y};
}

float SingleToolTouchRotateScript::Angle() const { return std::remainder(object.Angles().z, 360.f); }

bool SingleToolTouchRotateScript::IsAligned() const {
  return std::abs(Angle() - toolTargetRotation.z) < checkLimitRotation.z;
}

void SingleToolTouchRotateScript::CheckLineColor() { ShowLine(IsAligned() ? right : wrong); }

void SingleToolTouchRotateScript::ShowLine(Color color) {
  if (!line) return;
  line.Child("Dashes").SetColor(color);
  line.Show();
}
COMPONENT(SingleToolTouchRotateScript);
