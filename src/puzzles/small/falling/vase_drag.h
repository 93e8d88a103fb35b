// How shards and flowers are carried, and how they come down again.
#ifndef PUZZLES_SMALL_FALLING_VASE_DRAG_H
#define PUZZLES_SMALL_FALLING_VASE_DRAG_H

#include "levels/toolkit/carry/picker_preset.h"

// It takes a shard upright above the finger, where it has no weight and meets nothing. Let go, it falls.
class VaseFlowerDragScript : public PickerPreset {
 public:
  VaseFlowerDragScript();
  void Init(float minX, float maxX);
  void SetTouchDownAndTouchUpCallback(Callback<Node> down, Callback<Node> up) { onHold_ = down, onFall_ = up; }
  void SetTouchMoveCallback(Callback<Node> moved) { onMove = std::move(moved); }

 protected:
  Node Find(const Finger&) const override;
  std::string objectLayer_ = "Default";  // of all that it feels

 private:
  void Hold(Node thing);
  void LetFall(Node thing);

  Callback<Node> onHold_, onFall_;
};

// The same for flowers, which are in the hand at once, also if the finger only slides onto them.
class VaseArrangeFlowerDragScript : public VaseFlowerDragScript {
 public:
  VaseArrangeFlowerDragScript();
};

// On a shard: it floats out of whatever it is stuck in, without pushing anything, and clicks when it lands.
class VaseCollisionScript : public Component {
 public:
  void StartCollisionAction() { StartCollisionAction(upPos_), canPlayOnce_ = true; }
  void StartCollisionAction(float upPos);
  void ResetCollisionCount() {}

 private:
  void EveryFrame(Seconds) override;
  void WhenMet(Ref<Collider>) override;
  Vec WayOut() const;

  bool isStartCollision_ = false, canPlayOnce_ = false;
  float upPos_ = 8;  // in a second
};

// Tells somebody else that its thing has hit something.
class Collision2DProxy : public Component {
 public:
  Callback<> onCollision;

 private:
  void WhenMet(Ref<Collider>) override { onCollision(); }
};

#endif
