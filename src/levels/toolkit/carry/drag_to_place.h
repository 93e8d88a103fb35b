// Tools that slide to their place as soon as they are near, and tell of it by callbacks. Where a course of play waits
// for that, BringTo of any Tool does the same.
#ifndef LEVELS_TOOLKIT_CARRY_DRAG_TO_PLACE_H
#define LEVELS_TOOLKIT_CARRY_DRAG_TO_PLACE_H

#include "levels/toolkit/carry/tool_presets.h"

class ToolDragScript : public BaseInOutDragScript {
 public:
  // One place; it may be near enough anywhere between four corners, the left top one first, then clockwise.
  Vec toolTargetPosition;
  std::vector<Vec> rectList;
  bool canTouchAfterTarget = false;  // presses are still told there
  Callback<> WillToCallback, moveToTargetPositionCallback, currentSingleFinishedCallback;
  void GetFinished(Callback<> callback) { currentSingleFinishedCallback = std::move(callback); }

  // Or a list of them, each of which is taken once.
  std::vector<Vec> toolTargetPositions, toolTargetRotations;
  std::vector<bool> toolMovedList;                 // which are taken
  void UpdateToolMovedListFinished(size_t index);  // by somebody else
  Callback<int> currentWillFinishCallback, currentFinishedCallback;
  void SetWillFinishedIndex(Callback<int> callback) { currentWillFinishCallback = std::move(callback); }
  void GetFinishedIndex(Callback<int> callback) { currentFinishedCallback = std::move(callback); }

  float minDistance = 0.3;  // below 0 it never gets there
  Seconds moveToTargetDuration = 0.5s;
  bool CheckAfterUp = false;  // only where it is let go
  bool NoCheck = false;       // never

  // What became of it. A release can tell by the first one whether it was let go at a good place.
  bool isMoveToTarget = false;   // it slides there, or has done so
  bool isMovedToTarget = false;  // it is there, and can still be touched
  bool isFinished = false;       // it is there
  bool isTouchUp = false;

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
  void LookForPlace();
  Sequence GoToPlace(bool canBeTouched);
  Sequence GoToPlaceOfList(int index);

  bool isSettled_ = false;  // for good, though it can be touched
};

class SingleToolDragScript : public ToolDragScript {
 public:
  SingleToolDragScript() { isTakenAnywhere = false; }
};

// It stays under the finger.
class DragScript : public ToolNoTargetDragScript {
 public:
  DragScript() { keepsGrip = true; }

  Vec targetPosition, targetRotate;
  bool haveTargetRotate = false;
  bool canTouchAfterTarget = false;  // presses are still told there
  bool isMovedToTarget = false;      // and this tells whether it is
  Callback<> WillToCallback, moveToTargetPositionCallback;

  // Or a list, each of which is taken once. There it rests until EnableTouch.
  std::vector<Vec> targetPositions;
  std::vector<bool> movedList;  // which are taken
  Callback<int> currentFinishedCallback;
  void GetFinishedIndex(Callback<int> callback) { currentFinishedCallback = std::move(callback); }

  // It may count how near it looks, in pixels, to places of the world.
  float minDistance = 0.3;
  bool isUseScreenPos = false;
  Vec targetPositionForWord;
  std::vector<Vec> targetPositionForwordList;

  Awaitable Init(Callback<> reached = {}, Callback<> toolEnterCallback = {});
  Awaitable Init(Callback<> reached, Callback<> willReach, Callback<> toolEnterCallback, bool moveAnimation = true,
                 bool isLoad = true);

 private:
  void HandleDrag(const Finger&) override;
  void WhenStepped(const Finger&, Vec) override;
  void LookForPlace();
  Sequence GoToPlace();
  Sequence GoToPlaceOfList(Vec place, int index);
};

#endif
