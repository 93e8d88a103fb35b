// A thing that is dragged to another, also over what lies in space: then it slides along the surface below the finger.
// No level uses it yet.
#ifndef STOCK_LEVELS_DRAG_TO_THING_H
#define STOCK_LEVELS_DRAG_TO_THING_H

#include "levels/toolkit/carry/tool.h"

class BaseDragScript : public Tool {
 public:
  BaseDragScript() { isTakenAnywhere = true, staysOnScreen = false; }
  Node targetTransform;                                          // where it is wanted
  std::string hitLayer = FromScene("hitLayer", "");              // the object layer of the surfaces; empty: all
  float minDistance = FromScene("minDistance", 100);             // how near it has to look, in pixels
  bool UseHitPos = FromScene("UseHitPos", true);                 // it slides on surfaces
  bool UseStableCameraZ = FromScene("UseStableCameraZ", false);  // the finger stays as deep as the thing was at first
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
