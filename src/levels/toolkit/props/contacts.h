// Things that do something when they meet another.
#ifndef LEVELS_TOOLKIT_PROPS_CONTACTS_H
#define LEVELS_TOOLKIT_PROPS_CONTACTS_H

#include "game/level.h"

// Sits beside a trigger that the player carries. That meets what lies between, too, when a quick hand is past it in the
// next frame.
class SweptTrigger : public Component {
 protected:
  void BeforeFirstFrame() override { before_ = Middle(); }
  void WhenShown() override { before_ = Middle(); }
  void EveryFrame(Seconds) override;

 private:
  Vec Middle() const { return object.Get<Collider>()->Bounds().Centre(); }
  Vec before_;
};

// A ball tells of whatever it hits.
class MirrorBallCollision : public BaseController {
 public:
  Callback<> collisionCallback;
  void SetBallCollisionCallback(Callback<> hit) { collisionCallback = std::move(hit); }

 private:
  void WhenMet(Ref<Collider>) override { collisionCallback(); }
};

// A piece of glass clinks when it falls to the ground, once for each time that it was let go.
class MirrorItem : public Component {
 public:
  void CanPlaySound() { canPlaySound_ = true; }

 private:
  void WhenMet(Ref<Collider>) override;
  bool canPlaySound_ = true;
};

// Cuts off what hangs fast: it hops, and falls.
class Scissors : public SweptTrigger {
 public:
  Callback<Node> onCut;

 private:
  void WhenMet(Ref<Collider>) override;
};

#endif
