// Balls that lie in bottles, and the finger that takes them out.
#ifndef LEVELS_SORTING_COLOR_BALL_H
#define LEVELS_SORTING_COLOR_BALL_H

#include "engine/messages.h"
#include "levels/toolkit/carry/item_drag.h"

// Knocks against a bottle: when it falls into it at first, and whenever the player has put it into one. The glass and
// the room within it have the tag "Bottle"; the room is a trigger.
class ColorBall : public Component {
 public:
  ColorBall();

 private:
  bool knocksInBottle_ = FromScene("enterBottlePlaySound", true);
  bool hasPlayBegun_ = false;  // the player has taken hold of a ball
  Lasting begin_ = Listen<>("Begin_Interact", {this, [this] { hasPlayBegun_ = true; }});
  void WhenMet(Ref<Collider>) override;
};

// Takes what is called "..._Ball". Glass stops it, other balls let it through. Its callbacks hear of each touch,
// those for balls only of one that takes a ball.
class ColorBallDragScript : public ItemDragScript {
 public:
  bool IsSwipeTriggerClick = false;  // a finger that found no ball takes the first that it comes across
  float HeightOffset = 0;
  void SetBallOnTouchDownAndUpCallback(Callback<Node> down, Callback<Node> up);
  void SetBallOnSwipeCallback(Callback<Node> swipe) { whenMoved_ = std::move(swipe); }

 private:
  bool IsMeantBy(const Finger&) const override { return true; }
  Node Find(const Finger&) const override;
  Vec Lift(Vec) override;
  void Translate(Vec to) override;
  void HandleDrag(const Finger&) override;
  void HandleRelease(const Finger&) override;

  Callback<Node> whenTaken_, whenMoved_, whenLetGo_;
  bool hasPlayBegun_ = false;
};

#endif
