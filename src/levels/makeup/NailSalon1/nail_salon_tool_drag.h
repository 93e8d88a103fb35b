// A nail tip or a polish brush that the player drags.
#ifndef LEVELS_MAKEUP_NAILSALON1_NAIL_SALON_TOOL_DRAG_H
#define LEVELS_MAKEUP_NAILSALON1_NAIL_SALON_TOOL_DRAG_H

#include "levels/toolkit/carry/tool_presets.h"

// The player drags the tool by its image. The tool reports when it passes one of the points in `checkPositionList`, and
// may snap to a target.
class NailSalonToolDragScript : public ToolPreset {
 public:
  NailSalonToolDragScript() { isTakenAnywhere = false, pauses = Pause::WithSecondFinger; }

  std::vector<Vec> checkPositionList;
  Vec& originPosition = rest;
  Vec targetPosition;
  float minDistance = FromScene("minDistance", 0.5);
  Seconds moveToTargetDuration = FromScene("moveToTargetDuration", 0.5s);  // for snapping, and for flying back
  bool NeedMoveToTarget = true;
  bool isFinished = false;  // the tool has arrived at `targetPosition`

  void Init(Callback<> hitTargetCallback, Callback<> moveToTargetPositionCallback = {});
  void Release();                                        // drops the tool, which can then be picked up again
  void ToolMoveBackPos(Callback<> then = {});            // the tool flies back; then the player can drag it again
  Awaitable ToolMoveOutAnimation(Callback<> then = {});  // the tool flies back; the player can't drag it any more

 protected:
  void HandleDrag(const Finger& finger) override { Step(finger); }  // also while the finger rests
  void HandleRelease(const Finger&) override;
  Tween way_;  // the tool's current flight; a new flight stops the old one

 private:
  void WhenStepped(const Finger&, Vec) override;
  void checkTargetPositions();
  bool IsAtTarget() const;
  void MoveToTarget();
  Tween GoTo(Vec place);

  Callback<> hit_, arrived_;
};

#endif
