// Tools with well-known settings. A scene may name one in place of "Tool"; the level still holds a Ref<Tool>.
//
//                                  taken      speed       pauses            flight
//   ToolNoTargetDragScript         anywhere   1.25, 1.25  OverButtons       Slide
//   SingleToolNoTargetDragScript   by itself  1.25, 1     OverButtons       Slide
//   ToolDragScript                 anywhere   1.25, 1     WithSecondFinger  FromEdge
//   SingleToolDragScript           by itself  1.25, 1     WithSecondFinger  FromEdge
//   DragScript                     anywhere   keepsGrip   OverButtons       Slide
//
// A course of play needs no more than this. What the classes add is for rules that are driven by callbacks.
#ifndef LEVELS_TOOLKIT_CARRY_TOOL_PRESETS_H
#define LEVELS_TOOLKIT_CARRY_TOOL_PRESETS_H

#include "levels/toolkit/carry/tool.h"

// What they share
class ToolPreset : public Tool {
 public:
  Callback<> moveCallback;  // after each of its steps
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }

 protected:
  ToolPreset() { isTakenAnywhere = FromScene("isTakenAnywhere", true); }

  // It flies to its rest, or is there at once. Then it may be taken.
  Sequence Enter(Callback<> entered, bool moveAnimation, bool isLoad = true);
};

// ---- Tools that slide in

class ToolNoTargetDragScript : public ToolPreset {
 public:
  ToolNoTargetDragScript() { speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, GameData::toolMoveYSpeed)); }

  Callback<float> moveUpCallback, moveDownCallback;  // with its step, in pixels
  Callback<> stopMoveCallback;                       // it went neither up nor down

  Awaitable Init(Callback<> toolEnterCallback = {}, bool moveAnimation = true);
  Awaitable ToolMoveOutAnimation(Callback<> then = {});   // it can't be moved any more
  Awaitable ToolMoveBackOriginPos(Callback<> then = {});  // it can
  void Unload() override;                                 // it stops where it is, and hears of no finger

 protected:
  void WhenStepped(const Finger&, Vec way) override;
};

class SingleToolNoTargetDragScript : public ToolNoTargetDragScript {
 public:
  SingleToolNoTargetDragScript();
  void ClearMoveSpeed() { speed = {1, 1}; }
  void Release();  // out of the player's hand, and ready to be taken again
};

// It stays under the finger where that took it.
class DragScript : public ToolNoTargetDragScript {
 public:
  DragScript() { keepsGrip = true; }
};

// ---- Tools that come from beyond the edge

class BaseInOutDragScript : public ToolPreset {
 public:
  BaseInOutDragScript();
  Awaitable ToolAnimation(Vec endPos, Callback<> then = {}) { return Fly(endPos).OnEnd(std::move(then)); }
  Awaitable ToolMoveInAnimation(Callback<> then = {}) { return LeanAsAtRest(), ToolAnimation(rest, std::move(then)); }
  Awaitable ToolMoveOutAnimation(Callback<> then = {}) { return FlyOut().OnEnd(std::move(then)); }

 protected:
  void HandleDrag(const Finger& finger) override { Step(finger); }  // also when the finger rests
  void WhenStepped(const Finger&, Vec) override { moveCallback(); }
};

class ToolDragScript : public BaseInOutDragScript {};

class SingleToolDragScript : public ToolDragScript {
 public:
  SingleToolDragScript() { isTakenAnywhere = false; }
};

#endif
