// How a finger picks: it pulls a mushroom out of the ground or taps it, also in a scene that it can scroll.
#ifndef PUZZLES_SMALL_PICKING_PICKING_DRAG_H
#define PUZZLES_SMALL_PICKING_PICKING_DRAG_H

#include "game/level.h"

// Whatever has a collider can be picked.
class PickingDragScript : public Component {
 public:
  void Init() { EnableTouch(), EnableTouchInput(); }
  void Unload() { DisableTouch(), DismissTouchInput(); }
  void EnableTouch() { isTouchEnabled_ = true; }
  void DisableTouch() { isTouchEnabled_ = false; }  // a finger's moves don't count; it is still heard to come and go

  void GetCurrentMushroom(Callback<Node> callback) { mushroomCallback_ = std::move(callback); }
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);
  void Translate(Vec screenDelta);

 protected:
  bool HasRested() const { return GameTime() - touchedAt_ > 1s; }  // on it, which is no tap

  bool isTouchDown_ = false, isTouchEnabled_ = false;
  Seconds touchedAt_{};
  Node currentMushroomObj_;
  Callback<> touchDownCallback_, touchUpCallback_;
  Callback<Node> mushroomCallback_;
};

// The mushroom stretches and leans after the finger, until it comes out. It also does at a tap.
class PickingMushroomsDragScript : public PickingDragScript {
 public:
  static float GetAngle(Vec from, Vec to);  // as far as a mushroom leans

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  bool KeepsFinger() const override { return bool(currentMushroomObj_); }
  void Pull(const Finger&);
  void SpringBack(Node mushroom);

  Vec startScreenPos_, startTouchDirection_;
};

// It sits on the scene that scrolls.
class PickingMushroomsHardDragScript : public PickingDragScript {
 public:
  float MaxX = 0;  // to either side
  bool canDragTrans = false;

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
};
using PickingShellsDragScript = PickingMushroomsHardDragScript;

#endif
