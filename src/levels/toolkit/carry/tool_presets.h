// Tools with well-known settings. A scene may name one in place of "Tool"; the level still holds a Ref<Tool>.
//
//                                  taken      speed       pauses            flight
//   ToolNoTargetDragScript         anywhere   1.25, 1.25  OverButtons       Slide
//   SingleToolNoTargetDragScript   by itself  1.25, 1     OverButtons       Slide
//   ToolDragScript                 anywhere   1.25, 1     WithSecondFinger  FromEdge
//   SingleToolDragScript           by itself  1.25, 1     WithSecondFinger  FromEdge
//   DragScript                     anywhere   keepsGrip   OverButtons       Slide
//
// All else in this file drives them by callbacks and under other names. A course of play needs none of it.
#ifndef LEVELS_TOOLKIT_CARRY_TOOL_PRESETS_H
#define LEVELS_TOOLKIT_CARRY_TOOL_PRESETS_H

#include "levels/toolkit/carry/tool.h"

// What they share
class ToolPreset : public Tool {
 public:
  bool &canRotate = leans, &isMirror = isLeanMirrored, &isRotateZ = leansAboutZ;
  float &toolDefaultRotateZ = leanInMiddle, &maxRotateZ = leanAtEdge;
  float &toolMoveXSpeed = speed.x, &toolMoveYSpeed = speed.y;
  Vec& offSetV3 = tip;
  float GetCurrentRotateZ(Vec position, float defaultRotateZ) const { return LeanAngle(position, defaultRotateZ); }

  Callback<> moveCallback;  // after each of its steps
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }

 protected:
  ToolPreset() { isTakenAnywhere = FromScene("isTakenAnywhere", true); }
  Sequence Enter(Callback<> entered, bool moveAnimation, bool isLoad = true);
};

class ToolNoTargetDragScript : public ToolPreset {
 public:
  ToolNoTargetDragScript() { speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, GameData::toolMoveYSpeed)); }
  Vec &originPosition = away, &movedPosition = rest, &centerPos = centre;

  Callback<float> moveUpCallback, moveDownCallback;  // with its step, in pixels
  Callback<> stopMoveCallback;                       // it went neither up nor down
  using ToolPreset::SetTouchMoveCallback;
  void SetTouchMoveCallback(Callback<float> up, Callback<float> down, Callback<> stop);

  Awaitable Init(Callback<> toolEnterCallback = {}, bool moveAnimation = true);
  Awaitable ToolMoveInAnimation(Callback<> then = {});
  Awaitable ToolMoveOutAnimation(Callback<> then = {});   // it can't be moved any more
  Awaitable ToolMoveBackOriginPos(Callback<> then = {});  // it can
  void Unload() override;                                 // it stops where it is, and hears of no finger
  void pauseTouch() { DisableTouch(); }
  void restartTouch() { EnableTouch(); }

 protected:
  void WhenStepped(const Finger&, Vec way) override;
};

class SingleToolNoTargetDragScript : public ToolNoTargetDragScript {
 public:
  SingleToolNoTargetDragScript();
  void ClearMoveSpeed() { speed = {1, 1}; }
  void Release();  // out of the player's hand, and ready to be taken again
};

class BaseInOutDragScript : public ToolPreset {
 public:
  BaseInOutDragScript();
  Vec &toolOriginPosition = away, &toolMovedPosition = rest, &ToolCenterPos = centre;
  static Vec FixOriPos(Vec origin) { return BeyondEdge(origin); }

  Awaitable ToolAnimation(Vec endPos, Callback<> then = {}) { return Fly(endPos).OnEnd(std::move(then)); }
  Awaitable ToolMoveInAnimation(Callback<> then = {}) { return FlyIn().OnEnd(std::move(then)); }
  Awaitable ToolMoveOutAnimation(Callback<> then = {}) { return FlyOut().OnEnd(std::move(then)); }

 protected:
  void HandleDrag(const Finger& finger) override { Step(finger); }  // also when the finger rests
  void WhenStepped(const Finger&, Vec) override { moveCallback(); }
};

// It slides to a place that it is meant for as soon as it is near.
class ToolDragScript : public BaseInOutDragScript {
 public:
  // Corners go before a list, a list before the single place.
  Vec toolTargetPosition;
  std::vector<Vec> toolTargetPositions, toolTargetRotations;  // each of them once, and its angles there
  std::vector<Vec> rectList;  // to the single place from anywhere in here: the left top corner first, then clockwise
  float minDistance = 0.3;    // below 0 it never gets there
  Seconds moveToTargetDuration = 0.5s;
  bool CheckAfterUp = false;         // only where it is let go
  bool NoCheck = false;              // never
  bool canTouchAfterTarget = false;  // presses are still told at the single place

  std::vector<bool> toolMovedList;                 // which places of the list are taken
  void UpdateToolMovedListFinished(size_t index);  // by somebody else

  // What became of it. A release can tell by the first one whether it was let go at a good place.
  bool isMoveToTarget = false;   // it slides there, or has done so
  bool isMovedToTarget = false;  // it is there, and can still be touched
  bool isFinished = false;       // it is there
  bool isTouchUp = false;

  Callback<> WillToCallback, moveToTargetPositionCallback, currentSingleFinishedCallback;  // the single place
  Callback<int> currentWillFinishCallback, currentFinishedCallback;                        // one of the list
  void SetWillFinishedIndex(Callback<int> callback) { currentWillFinishCallback = std::move(callback); }
  void GetFinishedIndex(Callback<int> callback) { currentFinishedCallback = std::move(callback); }
  void GetFinished(Callback<> callback) { currentSingleFinishedCallback = std::move(callback); }

  Awaitable Init(Callback<> reached = {}, Callback<> toolEnterCallback = {});
  Awaitable Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback, bool moveAnimation = true,
                 bool isLoad = true, bool isFixOriPos = true);
  void Load() override;
  void Unload() override;
  void Reset();                                 // it forgets where it was meant to go
  void ResetSpineMat() { object.SetAlpha(1); }  // undoes a fade, as all three do
  Awaitable ToolMoveBackPos(Callback<> then = {}) { return SlideTo(rest).OnEnd(std::move(then)); }

 protected:
  void HandlePress(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void WhenStepped(const Finger&, Vec) override;

 private:
  enum class Goal { Single, Corners, List };
  Goal WhatCounts() const;
  bool IsAtPlace() const;  // for good, but it can still be touched
  void LookForPlace();
  void Snap(Vec place, std::optional<int> index = {});  // of the list
  void Arrive(std::optional<int> index);
};

class SingleToolDragScript : public ToolDragScript {
 public:
  SingleToolDragScript() { isTakenAnywhere = false; }
};

// It slides to its place when it is near.
class DragScript : public ToolNoTargetDragScript {
 public:
  DragScript() { keepsGrip = true; }
  Vec targetPosition, targetRotate;
  bool haveTargetRotate = false;
  std::vector<Vec> targetPositions;  // or each of these once
  std::vector<bool> movedList;       // which of them are taken
  float minDistance = 0.3;

  // It counts how near it looks, in pixels, to places of the world.
  bool isUseScreenPos = false;
  Vec targetPositionForWord;
  std::vector<Vec> targetPositionForwordList;

  bool canTouchAfterTarget = false;  // presses are still told at the single place
  bool isMovedToTarget = false;

  Callback<> WillToCallback, moveToTargetPositionCallback;  // the single place
  Callback<int> currentFinishedCallback;                    // one of the list, where it rests until EnableTouch
  void GetFinishedIndex(Callback<int> callback) { currentFinishedCallback = std::move(callback); }

  Awaitable Init(Callback<> reached = {}, Callback<> toolEnterCallback = {});
  Awaitable Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback, bool moveAnimation = true,
                 bool isLoad = true);

 private:
  void HandleDrag(const Finger&) override;
  void WhenStepped(const Finger&, Vec) override;
  void LookForPlace();
  void Snap();
};

// It is dragged to another thing, also over what lies in space: then it slides along the surface below the finger.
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
