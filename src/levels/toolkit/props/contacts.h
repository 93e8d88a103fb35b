// Components that react when their collider meets another.
#ifndef LEVELS_TOOLKIT_PROPS_CONTACTS_H
#define LEVELS_TOOLKIT_PROPS_CONTACTS_H

#include "game/level.h"

// Base class for triggers that the player drags. A fast finger moves a trigger far within a frame, so colliders along
// the trigger's path count as touched, too.
class SweptTrigger : public Component {
 protected:
  void BeforeFirstFrame() override { before_ = Middle(); }
  void WhenShown() override { before_ = Middle(); }
  void EveryFrame(Seconds) override;

 private:
  Vec Middle() const { return object.Get<Collider>()->Bounds().Centre(); }
  Vec before_;
};

// Calls back whenever the ball hits something.
class MirrorBallCollision : public BaseController {
 public:
  Callback<> collisionCallback;
  void SetBallCollisionCallback(Callback<> hit) { collisionCallback = std::move(hit); }

 private:
  void WhenMet(Ref<Collider>) override { collisionCallback(); }
};

// A piece of glass that clinks when it hits the ground: once, and once more after each CanPlaySound().
class MirrorItem : public Component {
 public:
  void CanPlaySound() { canPlaySound_ = true; }

 private:
  void WhenMet(Ref<Collider>) override;
  bool canPlaySound_ = true;
};

// Cuts loose the physics bodies that it touches: they become dynamic, hop up and fall.
class Scissors : public SweptTrigger {
 public:
  Callback<Node> onCut;

 private:
  void WhenMet(Ref<Collider>) override;
};

#endif
