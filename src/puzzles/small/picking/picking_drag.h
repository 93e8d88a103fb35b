// How the player picks items: by pulling a mushroom out of the ground, or by a tap, also in a scene that scrolls.
#ifndef PUZZLES_SMALL_PICKING_PICKING_DRAG_H
#define PUZZLES_SMALL_PICKING_PICKING_DRAG_H

#include "game/level.h"

// Base of both ways to pick. Every node with a collider can be picked.
class PickingDragScript : public Component {
 public:
  void Init() { EnableTouch(), EnableTouchInput(); }
  void Unload() { DisableTouch(), DismissTouchInput(); }
  void EnableTouch() { isTouchEnabled_ = true; }
  // Stops pulling and scrolling. The callbacks for down and up are still called. In a scene that scrolls, a touch still
  // picks an item.
  void DisableTouch() { isTouchEnabled_ = false; }

  void GetCurrentMushroom(Callback<Node> callback) { mushroomCallback_ = std::move(callback); }
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);
  void Translate(Vec screenDelta);

 protected:
  bool HasRested() const { return GameTime() - touchedAt_ > 1s; }  // the finger was down too long for a tap

  bool isTouchDown_ = false, isTouchEnabled_ = false;
  Seconds touchedAt_{};
  Node currentMushroomObj_;
  Callback<> touchDownCallback_, touchUpCallback_;
  Callback<Node> mushroomCallback_;
};

// A mushroom stretches and leans towards the finger, until it comes out. A tap picks it, too.
class PickingMushroomsDragScript : public PickingDragScript {
 public:
  // Signed angle between two directions, limited to the most that a mushroom leans
  static float GetAngle(Vec from, Vec to);

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  bool KeepsFinger() const override { return bool(currentMushroomObj_); }
  void Pull(const Finger&);
  void SpringBack(Node mushroom);

  Vec startScreenPos_, startTouchDirection_;
};

// For the node that scrolls: a tap picks an item, and a drag scrolls.
class PickingMushroomsHardDragScript : public PickingDragScript {
 public:
  float MaxX = 0;  // how far the scene scrolls to either side
  bool canDragTrans = false;

 private:
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
};
using PickingShellsDragScript = PickingMushroomsHardDragScript;

#endif
