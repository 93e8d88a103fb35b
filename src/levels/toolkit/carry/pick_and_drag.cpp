#include "levels/toolkit/carry/pick_and_drag.h"

#include "foundation/other_helper.h"

static bool IsBook(Node thing) { return thing.NameContains("书"); }

void ClearBlackBoardDragScript::SetTouchDownAndTouchUpCallback(Callback<Node> down, Callback<Node> up) {
  touchDownCallback = std::move(down);
  touchUpCallback = std::move(up);
}

void ClearBlackBoardDragScript::Init(Callback<> toolEnterCallback) {
  object.Show();
  toolEnterCallback();
  EnableTouch();
  EnableTouchInput();
}

void ClearBlackBoardDragScript::HandleFingerDown(const Finger& finger) { PickUp(finger); }

void ClearBlackBoardDragScript::PickUp(const Finger& finger) {
  std::vector<Ref<Collider>> things = Pick(finger.position);
  if (things.empty()) return;
  currentObj = things[0];
  Vec point = finger.WorldPoint();
  if (!IsBook(currentObj)) Translate({point.x, point.y + 1});
  startPosition_ = point - currentObj.Position();
  touchDownCallback(currentObj);
}

void ClearBlackBoardDragScript::HandleFingerUpdate(const Finger& finger) {
  if (!finger.isSwiping || finger.isOverUI) return;
  Vec point = finger.WorldPoint();
  if (!enabled_) {
    if (currentObj) startPosition_ = point - currentObj.Position();
    return;
  }
  if (!currentObj) PickUp(finger);
  if (!currentObj) return;
  Vec to = point - startPosition_;
  if (IsBook(currentObj)) to.y = currentObj.Position().y;
  Translate(to);
  moveCallback();
}

void ClearBlackBoardDragScript::HandleFingerUp(const Finger&) {
  if (Node dropped = std::exchange(currentObj, {})) touchUpCallback(dropped);
}

void ClearBlackBoardDragScript::Translate(Vec to) const {
  currentObj.SetPosition(MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(MainCamera()->ToScreen(to))));
}
COMPONENT(ClearBlackBoardDragScript);
