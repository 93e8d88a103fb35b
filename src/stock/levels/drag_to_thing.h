// An object that is dragged to a target. Over 3D objects it slides along their surface. No level uses it yet.
#ifndef STOCK_LEVELS_DRAG_TO_THING_H
#define STOCK_LEVELS_DRAG_TO_THING_H

#include "levels/toolkit/carry/tool.h"

class BaseDragScript : public Tool {
 public:
  BaseDragScript() { isTakenAnywhere = true, staysOnScreen = false; }
  Node targetTransform;
  std::string hitLayer = FromScene("hitLayer", "");   // object layer of the surfaces; empty: all layers
  float minDistance = FromScene("minDistance", 100);  // distance to the target that counts as reached, in screen pixels
  bool UseHitPos = FromScene("UseHitPos", true);      // slides along surfaces
  // Drags at the depth that the object had at first, even if its z has changed
  bool UseStableCameraZ = FromScene("UseStableCameraZ", false);
  bool needAutoMoveToTarget = FromScene("needAutoMoveToTarget", true);
  bool canTouchAfterTarget = FromScene("canTouchAfterTarget", false);
  bool isMovedToTarget = false;

  void Init();
  void Release();
  void SetDragCallback(Callback<> start, Callback<> end);
  void SetReachTargetCallback(Callback<> willTo, Callback<> reach);

 private:
  void HandleStandstill(const Finger& finger) override { grip_ = PointOf(finger) - object.Position(); }
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;
  Vec Wanted(const Finger&) const override;
  void WhenStepped(const Finger&, Vec) override;
  Vec PointOf(const Finger&) const;

  float firstDepth_ = 0;
  Callback<> started_, ended_, willReach_, reached_;
};

#endif
