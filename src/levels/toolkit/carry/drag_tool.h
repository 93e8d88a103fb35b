// Tools that the player carries about.
#ifndef LEVELS_TOOLKIT_CARRY_DRAG_TOOL_H
#define LEVELS_TOOLKIT_CARRY_DRAG_TOOL_H

#include "levels/toolkit/touch/touch_tool.h"

// What is dragged, and how. Its places are seen from its parent.
class DragTool : public TouchTool {
 public:
  bool canRotate = FromScene("canRotate", false);  // it leans towards the edge of the screen that it is near:
  float toolDefaultRotateZ = FromScene("toolDefaultRotateZ", 0);  // so much in the middle,
  float maxRotateZ = FromScene("maxRotateZ", 20);                 // and so much more at the right edge, in degrees
  bool isMirror = FromScene("isMirror", false);                   // at the left edge
  bool isRotateZ = FromScene("isRotateZ", true);                  // else it turns about y, like a door

  Callback<> moveCallback;  // after each of its steps
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }

  // The player moves it or lets it go: while (dirt_->AlphaRatio() > 0.02) co_await brush_->Used();
  Sequence Used();

 protected:
  void HandlePress(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void HasMoved();               // whoever overrides HandleDrag tells so at its end
  virtual void CheckTarget() {}  // after each step

  float GetCurrentRotateZ(Vec position, float defaultRotateZ) const;
  void LeanAt(Vec position);
  Tween FlyTo(Vec place, Seconds, Ease = {});  // it leans on its way as it will there

 private:
  Axes Lean(Vec position) const;
  bool isUsed_ = false;
};

// Follows a finger anywhere on the screen, a little faster than that goes.
//   shaver_->originPosition = {8, -5.62}, shaver_->movedPosition = {1.7, -5.62};
//   co_await shaver_->Init();
class ToolNoTargetDragScript : public DragTool {
 public:
  // Where it comes from and goes to, and where it waits for the player. Both are where the picture shows it unless
  // the level says otherwise.
  Vec originPosition = FromScene("originPosition", object.LocalPosition());
  Vec movedPosition = FromScene("movedPosition", object.LocalPosition());
  Vec centerPos = FromScene("centerPos", Vec());  // this point of it never leaves the screen
  float toolMoveXSpeed = FromScene("toolMoveXSpeed", GameData::toolMoveXSpeed);  // when the finger's is 1
  float toolMoveYSpeed = FromScene("toolMoveYSpeed", GameData::toolMoveYSpeed);

  Callback<float> moveUpCallback, moveDownCallback;  // with its step, in pixels
  Callback<> stopMoveCallback;                       // it went neither up nor down
  using DragTool::SetTouchMoveCallback;
  void SetTouchMoveCallback(Callback<float> up, Callback<float> down, Callback<> stop);

  Awaitable Init(Callback<> toolEnterCallback = {}, bool moveAnimation = true);
  Awaitable ToolMoveInAnimation(Callback<> then = {});
  Awaitable ToolMoveOutAnimation(Callback<> then = {});   // it can't be moved any more
  Awaitable ToolMoveBackOriginPos(Callback<> then = {});  // it can
  void Unload() override;                                 // it stops where it is, and hears of no finger

 protected:
  void HandleDrag(const Finger&) override;
  Sequence Enter(Callback<> toolEnterCallback, bool moveAnimation, bool isLoad = true);
};

// The same, but the finger has to take it by its own collider: for tools that lie side by side.
class SingleToolNoTargetDragScript : public ToolNoTargetDragScript {
 public:
  SingleToolNoTargetDragScript() { toolMoveYSpeed = FromScene("toolMoveYSpeed", 1); }
  void ClearMoveSpeed() { toolMoveXSpeed = toolMoveYSpeed = 1; }
  void Release();  // out of the player's hand, and ready to be taken again

 protected:
  void BeforeFirstFrame() override { MakeTouchable(); }
  bool IsMeantBy(const Finger& finger) const override { return IsOnMe(finger); }
};

#endif
