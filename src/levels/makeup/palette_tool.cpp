#include "levels/makeup/palette_tool.h"

#include "levels/toolkit/guide/marks.h"

constexpr int lying = 45, inHand = 60;

PaletteTool::PaletteTool() {
  if (float angle = FromScene("heldAngle", NAN); !std::isnan(angle)) heldAngle = angle;
  object.SetOrder(lying);
  object.Hide();
}

Sequence PaletteTool::Leave() {
  homing_.Stop();
  co_await GoOut();
  object.Hide();
}

void PaletteTool::LieOnTable() {
  isOnTable_ = keepsGrip = true;
  isTakenAnywhere = false;
  if (heldAngle) keptPoint = {0.8, -1.6};  // keeps its handle on the screen
  StandAt(rest);
  MakeTouchable();
  EnableTouchInput();
}

void PaletteTool::LieStill() {
  isOnTable_ = false;
  Drop();
  DismissTouchInput();
}

// Only one tool on the table can be held at a time. Where two overlap, the finger picks up the one whose turn it is.
bool PaletteTool::IsMeantBy(const Finger& finger) const {
  if (!isOnTable_) return Tool::IsMeantBy(finger);
  auto isDueThere = [&](Ref<PaletteTool> tool) {
    return tool->isOnTable_ && tool->IsCurrent() && tool.Bounds().Contains(finger.WorldPoint());
  };
  const std::vector<Ref<PaletteTool>> tools = object.GetInParents<BaseController>().All<PaletteTool>();
  if (std::ranges::any_of(tools, [](auto tool) { return tool->isOnTable_ && tool->IsHeld(); })) return false;
  return std::ranges::any_of(tools, isDueThere) ? isDueThere(object.Get<PaletteTool>()) : Tool::IsMeantBy(finger);
}

void PaletteTool::HandleGrab(const Finger& finger) {
  if (homing_.IsRunning()) homing_.Stop(), object.StopTweens();
  object.SetOrder(inHand);
  if (heldAngle) object.RotateTo({.z = *heldAngle}, tiltTime_);
  Tool::HandleGrab(finger);
}

void PaletteTool::HandleRelease(const Finger& finger) {
  if (isOnTable_ && !IsCurrent()) {
    object.GetInParents<BaseController>().Child("Marks").Add<Marks>()->PlayWrongAnimation();
    homing_ = FlyHome(0.25s);
  }
  Tool::HandleRelease(finger);
}

Awaitable PaletteTool::GoHome(Seconds time) {
  homing_.Stop();
  Drop();
  DismissTouchInput();
  return homing_ = FlyHome(time);
}

Sequence PaletteTool::FlyHome(Seconds time) {
  object.StopTweens();
  object.RotateTo({.z = 0}, time);
  co_await SlideTo(rest, time);
  object.SetOrder(lying);
  if (isOnTable_) EnableTouchInput();
}
COMPONENT(PaletteTool);
