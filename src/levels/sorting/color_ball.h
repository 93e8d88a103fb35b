// Balls that lie in bottles, and the picker that moves them.
#ifndef LEVELS_SORTING_COLOR_BALL_H
#define LEVELS_SORTING_COLOR_BALL_H

#include "engine/body.h"
#include "engine/messages.h"
#include "levels/toolkit/carry/picker.h"

// A ball that makes a sound at a bottle: before the player's first move when it hits the glass, later when it enters
// the bottle. The glass and the trigger inside the bottle both have the tag "Bottle".
class ColorBall : public Component {
 public:
  ColorBall() { object.SetObjectLayer("Ball"); }  // not the layer of the glass, which must stop dragged balls

 private:
  bool knocksInBottle_ = FromScene("enterBottlePlaySound", true);
  bool hasPlayBegun_ = false;  // the player has picked up a ball
  Lasting begin_ = Listen<>("Begin_Interact", {this, [this] { hasPlayBegun_ = true; }});
  void WhenMet(Ref<Collider>) override;
};

// Holds an object a little above the finger, so that the finger doesn't hide it.
class BallPicker : public Picker {
 public:
  float HeightOffset = 0;
  void Init(Callback<> toolEnterCallback = {}) { object.Show(), toolEnterCallback(), EnableTouchInput(); }
  void Unload() override { object.StopTweens(), DismissTouchInput(); }
  void SetBallOnSwipeCallback(Callback<Node> swipe) { onMove = std::move(swipe); }

 protected:
  void Carry(Vec to) override;
};

// Picks up nodes called "..._Ball". Glass stops a dragged ball, other balls don't. A ball dropped over another bottle
// hops out of its own and in through that bottle's neck; if the other bottle is full, it hops back. A tapped ball rises
// above its bottle, and the next tap chooses the bottle that it falls into. SetTouchDownAndTouchUpCallback reports
// every touch, SetBallOnTouchDownAndUpCallback only touches that take a ball.
class ColorBallDragScript : public BallPicker {
 public:
  ColorBallDragScript();
  bool& IsSwipeTriggerClick = takesInPassing;
  void SetBallOnTouchDownAndUpCallback(Callback<Node> down, Callback<Node> up) { whenTaken_ = down, whenLetGo_ = up; }

  // Lets the player move balls. Ends when the last touch was at least a second ago and `isSorted` returns true.
  Sequence SortUntil(std::function<bool()> isSorted);

 private:
  Node Find(const Finger&) const override;
  Node NearestInGlass(Vec place) const;
  void Take(Node ball);
  void PutDown(Node ball);
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void Tap(Node ball, Vec place);
  Ref<Collider> GlassAt(Vec place) const;
  Ref<Collider> GlassBelow(Vec place) const;
  bool IsFull(Ref<Collider> glass) const;  // whether a resting ball blocks the neck
  Sequence HopInto(Ref<Collider> glass, Ref<Body> ball);
  static void LetFall(Node ball);
  Sequence RiseAbove(Ref<Collider> glass, Ref<Body> ball);

  Callback<Node> whenTaken_, whenLetGo_;
  bool hasPlayBegun_ = false;
  Ref<Collider> startBottle_;  // the bottle from which the held ball was taken
  Node tapped_;
  Awaitable pause_;  // runs for a second after each touch
  bool isLeftAlone_ = false;
};

#endif
