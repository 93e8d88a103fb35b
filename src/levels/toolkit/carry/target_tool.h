// Tools and things that the player brings to a place.
#ifndef LEVELS_TOOLKIT_CARRY_TARGET_TOOL_H
#define LEVELS_TOOLKIT_CARRY_TARGET_TOOL_H

#include "levels/toolkit/carry/drag_tool.h"

// Flies in from beyond the edge of the screen, and out again. While a second finger is down it rests.
class BaseInOutDragScript : public DragTool {
 public:
  Vec toolOriginPosition = FromScene("toolOriginPosition", Vec());  // its x says from which side: 0 is the left one
  Vec toolMovedPosition = FromScene("toolMovedPosition", object.LocalPosition());  // where it waits for the player
  Vec ToolCenterPos = FromScene("ToolCenterPos", Vec());  // this point of it never leaves the screen
  float toolMoveXSpeed = FromScene("toolMoveXSpeed", GameData::toolMoveXSpeed);  // when the finger's is 1

  Awaitable ToolMoveInAnimation(Callback<> then = {});
  Awaitable ToolMoveOutAnimation(Callback<> then = {});  // at its height
  void Load() override;                                  // it follows the finger again
  void Unload() override;

 protected:
  Vec FixOriPos(Vec origin) const;               // half a screen beyond the edge
  Tween ToolAnimation(Vec to, Callback<> then);  // at one speed, however far
  Sequence Enter(Callback<> then, bool moveAnimation, bool isLoad = true);

  bool IsMeantBy(const Finger& finger) const override { return finger.isAlone; }
  void HandleDrag(const Finger&) override;
};

// Follows a finger anywhere on the screen, until it is near a place that it is meant for: it slides there.
//   swab_->toolTargetPosition = {0.5, 2};
//   swab_->Init();
//   co_await swab_->Reached();
class ToolDragScript : public BaseInOutDragScript {
 public:
  // Where it may go. Corners go before a list, a list before the single place.
  Vec toolTargetPosition = FromScene("toolTargetPosition", Vec());
  std::vector<Vec> toolTargetPositions = FromScene("toolTargetPositions", std::vector<Vec>());  // each of them once
  std::vector<Vec> toolTargetRotations = FromScene("toolTargetRotations", std::vector<Vec>());  // its angles there
  std::vector<Vec> rectList = FromScene("rectList", std::vector<Vec>());  // to the single place from anywhere in here:
                                                                          // the left top corner first, then clockwise
  float minDistance = FromScene("minDistance", 0.3);  // how near it has to be; below 0 it never gets there
  Vec offSetV3 = FromScene("offSetV3", Vec());        // which point of it
  Seconds moveToTargetDuration = FromScene("moveToTargetDuration", 0.5s);

  bool CheckAfterUp = FromScene("CheckAfterUp", false);                // only where it is let go
  bool NoCheck = FromScene("NoCheck", false);                          // never
  bool canTouchAfterTarget = FromScene("canTouchAfterTarget", false);  // presses are still told at the single place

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

  // It flies in, and can be moved when it has arrived. With isFixOriPos it begins half a screen beyond the edge.
  Awaitable Init(Callback<> reached = {}, Callback<> toolEnterCallback = {});
  Awaitable Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback, bool moveAnimation = true,
                 bool isLoad = true, bool isFixOriPos = true);
  void Reset();                                     // it forgets where it was meant to go
  Awaitable ToolMoveBackPos(Callback<> then = {});  // to where it waited
  Answer<int> Reached() { return reached_.Ask(); }  // the next place: its number in the list, or 0

 protected:
  void HandlePress(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void CheckTarget() override {
    if (!CheckAfterUp) LookForPlace();
  }

 private:
  enum class Goal { Single, Corners, List };
  Goal WhatCounts() const;
  bool IsAtPlace() const;  // for good, but it can still be touched
  void LookForPlace();
  void SlideTo(Vec place, std::optional<int> index = {});  // of the list
  void Arrive(std::optional<int> index);
  Later<int> reached_;
};

// The same, but the finger has to take it by its own collider: for decorations, toys, all that lies about in numbers.
class SingleToolDragScript : public ToolDragScript {
 protected:
  void BeforeFirstFrame() override { MakeTouchable(); }
  bool IsMeantBy(const Finger& finger) const override { return finger.isAlone && IsOnMe(finger); }
};

// Stays under the finger exactly where that took it, and slides to its place when it is near.
class DragScript : public ToolNoTargetDragScript {
 public:
  Vec targetPosition = FromScene("targetPosition", Vec());
  bool haveTargetRotate = FromScene("haveTargetRotate", false);
  Vec targetRotate = FromScene("targetRotate", Vec());                                  // its angles there
  std::vector<Vec> targetPositions = FromScene("targetPositions", std::vector<Vec>());  // or each of these once
  std::vector<bool> movedList;                                                          // which of them are taken
  float minDistance = FromScene("minDistance", 0.3);                                    // how near it has to be
  Vec offSetV3 = FromScene("offSetV3", Vec());                                          // which point of it

  // It counts how near it looks, in pixels, to places of the world.
  bool isUseScreenPos = FromScene("isUseScreenPos", false);
  Vec targetPositionForWord = FromScene("targetPositionForWord", Vec());
  std::vector<Vec> targetPositionForwordList = FromScene("targetPositionForwordList", std::vector<Vec>());

  bool canTouchAfterTarget = FromScene("canTouchAfterTarget", false);  // presses are still told at the single place
  bool isMovedToTarget = false;

  Callback<> WillToCallback, moveToTargetPositionCallback;  // the single place
  Callback<int> currentFinishedCallback;                    // one of the list, where it rests until EnableTouch
  void GetFinishedIndex(Callback<int> callback) { currentFinishedCallback = std::move(callback); }

  Awaitable Init(Callback<> reached = {}, Callback<> toolEnterCallback = {});
  Awaitable Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback, bool moveAnimation = true,
                 bool isLoad = true);
  Answer<int> Reached() { return reached_.Ask(); }  // the next place: its number in the list, or 0

 protected:
  void HandlePress(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;
  void CheckTarget() override;

 private:
  static Vec OnScreen(Vec world);
  void SlideTo(int index);
  void SlideHome();
  Vec startPosition_;  // where the finger has it, seen from the tool
  Later<int> reached_;
};

#endif
