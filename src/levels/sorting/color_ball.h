// Balls that lie in bottles, and the finger that takes them out.
#ifndef LEVELS_SORTING_COLOR_BALL_H
#define LEVELS_SORTING_COLOR_BALL_H

#include "engine/body.h"
#include "engine/messages.h"
#include "levels/toolkit/carry/picker.h"

// Knocks against a bottle: when it falls into it at first, and whenever the player has put it into one. The glass and
// the room within it have the tag "Bottle"; the room is a trigger.
class ColorBall : public Component {
 public:
  ColorBall() { object.SetObjectLayer("Ball"); }  // not that of the glass

 private:
  bool knocksInBottle_ = FromScene("enterBottlePlaySound", true);
  bool hasPlayBegun_ = false;  // the player has taken hold of a ball
  Lasting begin_ = Listen<>("Begin_Interact", {this, [this] { hasPlayBegun_ = true; }});
  void WhenMet(Ref<Collider>) override;
};

// What it takes rises a little once it moves, so that the finger doesn't hide it.
class BallPicker : public Picker {
 public:
  float HeightOffset = 0;
  void Init(Callback<> toolEnterCallback = {}) { object.Show(), toolEnterCallback(), EnableTouchInput(); }
  void Unload() override { object.StopTweens(), DismissTouchInput(); }
  void SetBallOnSwipeCallback(Callback<Node> swipe) { onMove = std::move(swipe); }

 protected:
  void Carry(Vec to) override;
};

// Takes what is called "..._Ball". Glass stops it, other balls let it through. Let go over another bottle, it hops out
// of its own and in through that neck. From a full one it hops back. One that is tapped waits above its bottle, until a
// tap says into which it goes. Its callbacks hear of each touch, those for balls only of one that takes a ball.
class ColorBallDragScript : public BallPicker {
 public:
  ColorBallDragScript();
  bool& IsSwipeTriggerClick = takesInPassing;
  void SetBallOnTouchDownAndUpCallback(Callback<Node> down, Callback<Node> up) { whenTaken_ = down, whenLetGo_ = up; }

  // The player moves balls about, until this holds a second after a touch. By then they have come to rest.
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
  bool IsFull(Ref<Collider> glass) const;  // to the neck
  Sequence HopInto(Ref<Collider> glass, Ref<Body> ball);
  static void LetFall(Node ball);
  Sequence RiseAbove(Ref<Collider> glass, Ref<Body> ball);

  Callback<Node> whenTaken_, whenLetGo_;
  bool hasPlayBegun_ = false;
  Ref<Collider> home_;  // of the one in the hand
  Node tapped_;
  Awaitable pause_;  // after a touch
  bool isLeftAlone_ = false;
};

#endif
