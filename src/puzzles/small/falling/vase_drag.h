// How the player drags shards and flowers, and how dropped shards come free of each other.
#ifndef PUZZLES_SMALL_FALLING_VASE_DRAG_H
#define PUZZLES_SMALL_FALLING_VASE_DRAG_H

#include "levels/toolkit/carry/picker_preset.h"

// Holds a shard upright above the finger, without gravity and collisions. A dropped shard falls.
class VaseFlowerDragScript : public PickerPreset {
 public:
  VaseFlowerDragScript();
  void Init(float minX, float maxX);
  void SetTouchDownAndTouchUpCallback(Callback<Node> down, Callback<Node> up) { onHold_ = down, onFall_ = up; }
  void SetTouchMoveCallback(Callback<Node> moved) { onMove = std::move(moved); }

 protected:
  Node Find(const Finger&) const override;
  std::string objectLayer_ = "Default";  // only objects in this layer can be picked up

 private:
  void Hold(Node node);
  void LetFall(Node node);

  Callback<Node> onHold_, onFall_;
};

// Like VaseFlowerDragScript, but for flowers. A flower jumps to the finger without an animation, and can also be picked
// up by a finger that slides onto it.
class VaseArrangeFlowerDragScript : public VaseFlowerDragScript {
 public:
  VaseArrangeFlowerDragScript();
};

// Attach it to a shard. A shard that is dropped inside other shards or a wall floats out without pushing them. It
// clicks when it lands.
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
  float upPos_ = 8;  // speed in units per second
};

// Reports the collisions of its node to another component.
class Collision2DProxy : public Component {
 public:
  Callback<> onCollision;

 private:
  void WhenMet(Ref<Collider>) override { onCollision(); }
};

#endif
