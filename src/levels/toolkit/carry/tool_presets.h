// Tools with preset settings. A scene may name one of them instead of "Tool"; the level still uses a Ref<Tool>.
//
//                                  dragged by     speed       pauses            flight
//   ToolNoTargetDragScript         any finger     1.25, 1.25  OverButtons       Slide
//   SingleToolNoTargetDragScript   its own image  1.25, 1     OverButtons       Slide
//   ToolDragScript                 any finger     1.25, 1     WithSecondFinger  FromEdge
//   SingleToolDragScript           its own image  1.25, 1     OverButtons       FromEdge
//   DragScript                     any finger     keepsGrip   OverButtons       Slide
//
// The columns are settings of Tool and FingerFollower; 1.25 is the tool's speed relative to the finger's. Levels with a
// Play coroutine only need these settings. The functions below are for levels driven by callbacks.
#ifndef LEVELS_TOOLKIT_CARRY_TOOL_PRESETS_H
#define LEVELS_TOOLKIT_CARRY_TOOL_PRESETS_H

#include "levels/toolkit/carry/tool.h"

// Base class of all presets
class ToolPreset : public Tool {
 public:
  Callback<> moveCallback;  // called after each movement
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }

 protected:
  ToolPreset() { isTakenAnywhere = FromScene("isTakenAnywhere", true); }

  // Flies to its rest position, or appears there at once. Then enables touch input, if isLoad is set.
  Sequence Enter(Callback<> entered, bool moveAnimation, bool isLoad = true);
};

// ---- Tools that slide in

class ToolNoTargetDragScript : public ToolPreset {
 public:
  ToolNoTargetDragScript() { speed = FromScene("speed", Vec(GameData::toolMoveXSpeed, GameData::toolMoveYSpeed)); }

  Callback<float> moveUpCallback, moveDownCallback;  // called with the vertical movement, in pixels
  Callback<> stopMoveCallback;                       // called when the tool moved neither up nor down

  Awaitable Init(Callback<> toolEnterCallback = {}, bool moveAnimation = true);
  Awaitable ToolMoveOutAnimation(Callback<> then = {});   // moves the tool out; the player can't drag it any more
  Awaitable ToolMoveBackOriginPos(Callback<> then = {});  // moves the tool out; the player can still drag it
  void Unload() override;                                 // stops the tool where it is, and disables touch input

 protected:
  void WhenStepped(const Finger&, Vec way) override;
};

class SingleToolNoTargetDragScript : public ToolNoTargetDragScript {
 public:
  SingleToolNoTargetDragScript();
  void ClearMoveSpeed() { speed = {1, 1}; }
  void Release();  // drops the tool, which can then be picked up again
};

// Stays under the finger at the point where it was grabbed.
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
  // Moves the tool in every frame, even if the finger rests
  void HandleDrag(const Finger& finger) override { Step(finger); }
  void WhenStepped(const Finger&, Vec) override { moveCallback(); }
};

class ToolDragScript : public BaseInOutDragScript {};

class SingleToolDragScript : public ToolDragScript {
 public:
  SingleToolDragScript() { isTakenAnywhere = false, pauses = Pause::OverButtons; }
};

#endif
