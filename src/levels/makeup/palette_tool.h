// A tool for repairing eyeshadow palettes
#ifndef LEVELS_MAKEUP_PALETTE_TOOL_H
#define LEVELS_MAKEUP_PALETTE_TOOL_H

#include "levels/toolkit/carry/tool_presets.h"

// Usually it comes in for its step, follows a finger anywhere on the screen, and stays tilted once it was picked up.
// After LieOnTable it lies among other tools and has to be grabbed directly. Dropped out of its turn, it then flies
// back, and a cross appears.
class PaletteTool : public ToolNoTargetDragScript {
 public:
  std::optional<float> heldAngle;

  PaletteTool();
  Sequence Leave();  // takes the tool from the finger, and moves it off the screen

  void LieOnTable();
  void LieStill();            // it can't be picked up any more
  Awaitable GoHome(Seconds);  // drops it, and moves it back to its place; on the table it can be picked up again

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
