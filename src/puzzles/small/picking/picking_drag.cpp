/*
 * Turns finger events into picks, either by pulling an item up or by tapping it in a node that
 * scrolls. A lone finger's touch stores the item under it, updates stretch that item or scroll the
 * scene, and lifting the finger clears it. A picked item goes to mushroomCallback_, and a pulled
 * one that still has its collider afterwards springs back. Pulls need Init first, because updates
 * do nothing while isTouchEnabled_ is false.
 */
#include "puzzles/small/picking/picking_drag.h"

#include "engine/geometry.h"
#include "levels/toolkit/touch/strokes.h"

constexpr float fullPull = 200;  // length of a pull that picks a mushroom, in pixels of a phone
constexpr float stretch = 0.3, squeeze = 0.15, mostLean = 20;
constexpr int restingOrder = 1, heldOrder = 5;

void PickingDragScript::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback_ = std::move(down), touchUpCallback_ = std::move(up);
}

void PickingDragScript::Translate(Vec screenDelta) {
  // Goes through screen space, so a delta in pixels moves the object as far as the finger,
  // whatever the camera's zoom.
  object.SetPosition(MainCamera()->ToWorld(MainCamera()->ToScreen(object.Position()) + screenDelta));
}

// ---- Pulling

float PickingMushroomsDragScript::GetAngle(Vec from, Vec to) {
  return std::clamp(SignedAngle(from, to), -mostLean, mostLean);
}

void PickingMushroomsDragScript::HandleFingerDown(const Finger& finger) {
  if (!finger.isAlone) return;
  if ((currentMushroomObj_ = First<Collider>(CollidersAt(finger.position)))) {
    isTouchDown_ = true;
    touchedAt_ = GameTime();
    currentMushroomObj_.StopTweens();  // the mushroom may still be springing back
    currentMushroomObj_.SetOrder(heldOrder);
    startScreenPos_ = finger.position;
    // The lean is measured from this direction, so a mushroom gripped off its middle doesn't tilt
    // at once.
    startTouchDirection_ = finger.WorldPoint() - currentMushroomObj_.Position();
  }
  touchDownCallback_();
}

void PickingMushroomsDragScript::HandleFingerUpdate(const Finger& finger) {
  if (isTouchDown_ && isTouchEnabled_ && currentMushroomObj_) Pull(finger);
}

void PickingMushroomsDragScript::Pull(const Finger& finger) {
  // Only the upward part counts: 100 pixels give 0.5 and a scale of 0.925 by 1.15, and a downward
  // pull gives 0.
  const float pulled = std::clamp(AsOnPhone(finger.position - startScreenPos_).y / fullPull, 0.f, 1.f);
  const Vec direction = finger.WorldPoint() - currentMushroomObj_.Position();
  currentMushroomObj_.SetScale({1 - squeeze * pulled, 1 + stretch * pulled, 1});
  currentMushroomObj_.SetLocalAngles({.z = GetAngle(startTouchDirection_, direction)});
  if (pulled < 1) return;
  // Cleared before the callback, so that later updates of the same finger can't pick the mushroom
  // again.
  const Node mushroom = std::exchange(currentMushroomObj_, {});
  mushroomCallback_(mushroom);
  if (mushroom.Get<Collider>()) SpringBack(mushroom);  // a mushroom that was picked has no collider any more
}

void PickingMushroomsDragScript::SpringBack(Node mushroom) {
  mushroom.LocalRotateTo({.z = 0}, 0.3s);
  // The order drops only at the end, so the mushroom keeps its raised order while it springs back.
  mushroom.ScaleTo(1, 0.3s).OnEnd({this, [mushroom] { mushroom.SetOrder(restingOrder); }});
}

void PickingMushroomsDragScript::HandleFingerUp(const Finger& finger) {
  if (!std::exchange(isTouchDown_, false)) return;
  if (const Node mushroom = std::exchange(currentMushroomObj_, {})) {
    SoundMgr::StopSoundPlayer();
    if (finger.isTap && isTouchEnabled_ && !HasRested()) mushroomCallback_(mushroom);  // a tap picks the mushroom, too
    if (mushroom.Get<Collider>()) SpringBack(mushroom);
  }
  touchUpCallback_();
}

// ---- Tapping and scrolling

void PickingMushroomsHardDragScript::HandleFingerDown(const Finger& finger) {
  if (!finger.isAlone) return;
  isTouchDown_ = true;
  touchedAt_ = GameTime();
  currentMushroomObj_ = First<Collider>(CollidersAt(finger.position));
  touchDownCallback_();
}

void PickingMushroomsHardDragScript::HandleFingerUpdate(const Finger& finger) {
  // While touch is disabled, a swipe ends here too, so it neither scrolls nor drops the stored
  // item.
  if (!isTouchDown_ || !isTouchEnabled_ || !finger.isSwiping) return;
  // A swipe picks nothing. While the scene can't scroll, a tap may slip a little.
  if (canDragTrans || !HasHardlySlipped(finger)) currentMushroomObj_ = {};
  if (!canDragTrans) return;
  Translate({finger.delta.x, 0});
  // With MaxX = 4, a drag to 5 stops at 4; with MaxX = 0, the scene stays at 0.
  object.SetPosition({.x = std::clamp(object.Position().x, -MaxX, MaxX)});
}

void PickingMushroomsHardDragScript::HandleFingerUp(const Finger& finger) {
  if (!std::exchange(isTouchDown_, false)) return;
  touchUpCallback_();
  if (const Node item = std::exchange(currentMushroomObj_, {}); item && finger.isLifted && !HasRested())
    mushroomCallback_(item);
}
