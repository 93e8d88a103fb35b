// A tool for repairing eyeshadow palettes
#ifndef LEVELS_MAKEUP_PALETTE_TOOL_H
#define LEVELS_MAKEUP_PALETTE_TOOL_H

#include "levels/toolkit/carry/tool_presets.h"

// Usually the tool comes in for its step, follows a finger anywhere on the screen, and stays tilted once it was picked
// up. After LieOnTable, it lies on the table among other tools and has to be grabbed directly. If it is dropped there
// out of its turn, it flies back, and a cross appears.
class PaletteTool : public ToolNoTargetDragScript {
 public:
  std::optional<float> heldAngle;

  PaletteTool();
  Sequence Leave();  // takes the tool from the finger, and moves it off the screen

  void LieOnTable();
  void LieStill();            // the tool can't be picked up any more
  Awaitable GoHome(Seconds);  // drops the tool, and moves it back to its place; on the table it can be picked up again

 private:
  bool IsMeantBy(const Finger&) const override;
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
  Sequence FlyHome(Seconds);

  Seconds tiltTime_ = FromScene("tiltTime", 0.25s);
  bool isOnTable_ = false;
  Awaitable homing_;
};

#endif
