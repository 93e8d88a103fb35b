// A nail tip or a polish brush in the player's hand.
#ifndef LEVELS_MAKEUP_NAILSALON1_NAIL_SALON_TOOL_DRAG_H
#define LEVELS_MAKEUP_NAILSALON1_NAIL_SALON_TOOL_DRAG_H

#include "levels/toolkit/carry/tool_presets.h"

// It goes as far as a single finger does, tells when it passes over certain points, and may snap to one.
class NailSalonToolDragScript : public ToolPreset {
 public:
  NailSalonToolDragScript() { isTakenAnywhere = false, pauses = Pause::WithSecondFinger; }

  std::vector<Vec> checkPositionList;
  Vec& originPosition = rest;
  Vec targetPosition;
  float minDistance = FromScene("minDistance", 0.5);
  Seconds moveToTargetDuration = FromScene("moveToTargetDuration", 0.5s);  // and of the way back
  bool NeedMoveToTarget = true;
  bool isFinished = false;  // it has snapped, and is there

  void Init(Callback<> hitTargetCallback, Callback<> moveToTargetPositionCallback = {});
  void Release();                                        // out of the player's hand, and ready to be taken again
  void ToolMoveBackPos(Callback<> then = {});            // then it can be moved again
  Awaitable ToolMoveOutAnimation(Callback<> then = {});  // it can't

 protected:
  void HandleDrag(const Finger& finger) override { Step(finger); }  // also when the finger rests
  void HandleRelease(const Finger&) override;
  Tween way_;  // that it goes by itself; a new one ends the one before

 private:
  void WhenStepped(const Finger&, Vec) override;
  void checkTargetPositions();
  void checkDistance();
  Tween GoTo(Vec place);

  Callback<> hit_, arrived_;
};

#endif
