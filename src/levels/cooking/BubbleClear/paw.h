// A tool that waits outside the screen, and comes to the point where a finger presses.
#ifndef LEVELS_COOKING_BUBBLE_CLEAR_PAW_H
#define LEVELS_COOKING_BUBBLE_CLEAR_PAW_H

#include "levels/toolkit/carry/tool.h"

// The tool comes from the side of the screen that the finger is on. It is mirrored on the left side, and tilts more the
// further the finger is from the middle of the screen's height. Draw it as it looks on the right side.
class BubbleClearDragScript : public Tool {
 public:
  BubbleClearDragScript() { isTakenAnywhere = keepsGrip = true; }
  Vec leftOriginPosition = FromScene("leftOriginPosition", Vec(-8, 0));  // waiting positions outside the screen
  Vec rightOriginPosition = FromScene("rightOriginPosition", Vec(8, 0));
  float maxRotateZ = FromScene("maxRotateZ", 20);  // tilt in degrees at the height `topY`
  float topY = FromScene("topY", 9);
  bool isRight = true;  // the side of the screen that the tool is on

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
  void HandleStandstill(const Finger&) override {}  // sets no grip, so the tool's centre stays at the finger
  void WhenStepped(const Finger&, Vec) override;
  void Face(Vec position);
};

#endif
