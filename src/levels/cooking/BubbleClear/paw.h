// A tool that waits outside the screen, and comes to wherever a finger goes down.
#ifndef LEVELS_COOKING_BUBBLE_CLEAR_PAW_H
#define LEVELS_COOKING_BUBBLE_CLEAR_PAW_H

#include "levels/toolkit/carry/tool.h"

// It comes from the side that the finger is on, looks away from it, and leans with its height. Drawn as it looks when
// it comes from the right.
class BubbleClearDragScript : public Tool {
 public:
  BubbleClearDragScript() { isTakenAnywhere = keepsGrip = true; }
  Vec leftOriginPosition = FromScene("leftOriginPosition", Vec(-8, 0));  // where it waits
  Vec rightOriginPosition = FromScene("rightOriginPosition", Vec(8, 0));
  float maxRotateZ = FromScene("maxRotateZ", 20);  // how it leans, in degrees,
  float topY = FromScene("topY", 9);               // at this height
  bool isRight = true;                             // the side that it is on

  void Init(Callback<> toolEnterCallback = {});
  void Unload() override;
  void pauseTouch() { DisableTouch(); }
  void restartTouch() { EnableTouch(); }
  float GetCurrentRotateZ(Vec position) const { return position.y / topY * maxRotateZ; }
  Awaitable ToolMoveInAnimation(Vec position, Callback<> then = {});
  Awaitable ToolMoveOutAnimation(Callback<> then = {});

 private:
  void HandleGrab(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void HandleStandstill(const Finger&) override {}  // its grip is its middle
  void WhenStepped(const Finger&, Vec) override;
  void Face(Vec position);
};

#endif
