/*
 * Lets an object follow the finger, over surfaces if wanted, until it is near its target. Init
 * must run before touches count, and it records the depth that UseStableCameraZ drags at. At the
 * target the object either glides there or stays, and the callbacks report both stages.
 */
#include "stock/levels/drag_to_thing.h"

#include "engine/space.h"

void BaseDragScript::Init() {
  firstDepth_ = object.Position().z;
  EnableTouchInput();
}

void BaseDragScript::Release() {
  DismissTouchInput();
  object.StopTweens();
}

void BaseDragScript::SetDragCallback(Callback<> start, Callback<> end) {
  started_ = std::move(start);
  ended_ = std::move(end);
}

void BaseDragScript::SetReachTargetCallback(Callback<> willTo, Callback<> reach) {
  willReach_ = std::move(willTo);
  reached_ = std::move(reach);
}

Vec BaseDragScript::PointOf(const Finger& finger) const {
  return finger.WorldPoint(UseStableCameraZ ? firstDepth_ : object.Position().z);
}

void BaseDragScript::HandleDrag(const Finger& finger) {
  if (finger.isFirstSwipe) started_();
  // After arrival the start callback still runs, but the object no longer follows the finger.
  if (!isMovedToTarget) Tool::HandleDrag(finger);
}

void BaseDragScript::HandleRelease(const Finger& finger) {
  if (finger.isSwiping) ended_();
  Tool::HandleRelease(finger);
}

Vec BaseDragScript::Wanted(const Finger& finger) const {
  const Vec place = PointOf(finger) - grip_;
  if (!UseHitPos) return place;
  const Vec seenAt = MainCamera()->ToScreen(place);
  // The dragged object is left out, as it would otherwise be hit itself and hide the surface
  // behind it.
  const std::vector<Hit> hits = HitsUnder(seenAt, 0, {.objectLayer = hitLayer, .except = object});
  return hits.empty() ? place : hits[0].point + hits[0].normal * 0.03f;  // slightly in front of the surface
}

void BaseDragScript::WhenStepped(const Finger&, Vec) {
  if (!targetTransform) return;
  if (!HasReached(object.Parent().ToLocal(targetTransform.Position()), {.maxDistance = minDistance, .inPixels = true}))
    return;
  // Input stays on only if both flags are set, and isMovedToTarget then blocks further drags.
  // Either way this step can't be reached again during the glide.
  if (needAutoMoveToTarget && canTouchAfterTarget) isMovedToTarget = true;
  else DismissTouchInput();
  willReach_();
  if (needAutoMoveToTarget) object.MoveTo(targetTransform.Position(), 0.5s).OnEnd(reached_);
  else reached_();
}
COMPONENT(BaseDragScript);
