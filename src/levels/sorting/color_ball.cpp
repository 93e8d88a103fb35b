#include "levels/sorting/color_ball.h"

// Whatever lies above a ball, it can be taken: balls let the one in the hand through, glass does not.
static constexpr const char *looseBalls = "Ball", *heldBall = "Held ball";

ColorBall::ColorBall() {
  object.SetObjectLayer(looseBalls);
  LetPass(looseBalls, heldBall);
}

void ColorBall::WhenMet(Ref<Collider> bottle) {
  if (bottle.Tag() != "Bottle" || bottle->IsTrigger() != hasPlayBegun_) return;
  if (!hasPlayBegun_) PlaySoundAndWait(knocksInBottle_ ? SoundName("hit_1") : SoundName("button"), 1s);
  else if (knocksInBottle_) PlaySound("hit_1");
}

void ColorBallDragScript::SetBallOnTouchDownAndUpCallback(Callback<Node> down, Callback<Node> up) {
  whenTaken_ = std::move(down);
  whenLetGo_ = std::move(up);
}

Node ColorBallDragScript::Find(const Finger& finger) const {
  std::vector<Ref<Collider>> balls = Pick(finger.position, {.nameContains = "_Ball"});
  return balls.empty() ? Node() : balls[0];
}

Vec ColorBallDragScript::Lift(Vec) {
  if (!std::exchange(hasPlayBegun_, true)) Send("Begin_Interact");
  whenTaken_(currentObj);
  return currentObj.Position() + Vec(0, 0.5);  // when it begins to move
}

void ColorBallDragScript::HandleDrag(const Finger& finger) {
  if (IsSwipeTriggerClick && finger.isSwiping && !currentObj) PickUp(finger);
  if (currentObj && finger.isSwiping) whenMoved_(currentObj);
  ItemDragScript::HandleDrag(finger);
}

void ColorBallDragScript::Translate(Vec to) {
  constexpr float topSpeed = 30;  // faster ones squeeze others through the glass
  currentObj.SetObjectLayer(heldBall);
  currentObj.Add<Body>()->CarryTo(to + Vec(0, HeightOffset), topSpeed);
}

void ColorBallDragScript::HandleRelease(const Finger& finger) {
  ItemDragScript::HandleRelease(finger);
  Node ball = std::exchange(currentObj, {});
  if (!ball) return;
  ball.SetObjectLayer(looseBalls);
  whenLetGo_(ball);
}
COMPONENT(ColorBall);
COMPONENT(ColorBallDragScript);
