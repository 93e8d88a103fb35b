// A tool with which a palette is repaired.
#ifndef LEVELS_MAKEUP_PALETTE_TOOL_H
#define LEVELS_MAKEUP_PALETTE_TOOL_H

#include "levels/toolkit/carry/tool_presets.h"

// It comes in for its step, follows a finger anywhere, and stays tilted once it was taken. Or it lies on the table
// among others: there it is taken by itself, and flies home with a cross if it is let go out of its turn.
class PaletteTool : public ToolNoTargetDragScript {
 public:
  std::optional<float> heldAngle;

  PaletteTool();
  Sequence Leave();  // out of the hand, and out of sight

  void LieOnTable();
  void LieStill();            // it can't be taken any more
  Awaitable GoHome(Seconds);  // out of the hand; then it can be taken again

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
