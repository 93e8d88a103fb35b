#include "levels/sorting/color_ball.h"

void ColorBall::WhenMet(Ref<Collider> bottle) {
  if (bottle.Tag() != "Bottle" || bottle->IsTrigger() != hasPlayBegun_) return;
  if (!hasPlayBegun_) PlaySoundAndWait(knocksInBottle_ ? SoundName("hit_1") : SoundName("button"), 1s);
  else if (knocksInBottle_) PlaySound("hit_1");
}

void BallPicker::Carry(Vec to) {
  const float top = MainCamera()->ToWorld({0, Screen().height}).y;
  Picker::Carry({to.x, std::min(to.y + 0.5f, top) + HeightOffset, to.z});
}

ColorBallDragScript::ColorBallDragScript() {
  takes = {"_Ball"};
  bodySpeed = 30;        // a faster one gets through the glass
  passesItsLike = true;  // so whatever lies above a ball, it can be taken
  onTake = {this, &ColorBallDragScript::Take};
  onDrop = {this, &ColorBallDragScript::PutDown};
}

Sequence ColorBallDragScript::SortUntil(std::function<bool()> isSorted) {
  SetTouchDownAndTouchUpCallback({this, [this] { pause_.Stop(); }},
                                 {this, [this] { pause_ = After(1s, [this] { rested_.Tell(true); }); }});
  Init();
  do co_await rested_.Next();
  while (!isSorted());
  Unload();
}

Node ColorBallDragScript::Find(const Finger& finger) const {
  std::vector<Ref<Collider>> balls = Pick(finger.position, {.nameContains = takes[0]});
  std::erase_if(balls, [](Node ball) { return ball.Get<Body>() && !ball.Get<Body>()->IsEnabled(); });  // it hops
  return balls.empty() ? Node() : balls[0];
}

void ColorBallDragScript::Take(Node ball) {
  if (!std::exchange(hasPlayBegun_, true)) Send("Begin_Interact");
  home_ = GlassBelow(ball.Position());
  whenTaken_(ball);
}

void ColorBallDragScript::PutDown(Node ball) {
  whenLetGo_(ball);
  const Ref<Collider> aim = GlassAt(FingerAt()), below = GlassBelow(ball.Position()), glass = aim ? aim : below;
  if (home_ && glass && glass != home_ && IsFull(glass)) Run(HopInto(home_, ball.Get<Body>()));
  else if (aim && aim != GlassAt(ball.Position())) Run(HopInto(aim, ball.Get<Body>()));
}

void ColorBallDragScript::HandleRelease(const Finger& finger) {
  const Node ball = held_;
  BallPicker::HandleRelease(finger);
  if (finger.isTap) Tap(ball);
}

void ColorBallDragScript::Tap(Node ball) {
  const Node before = std::exchange(tapped_, Node());
  if (before) blinking_.Stop(), before.SetAlpha(1);
  const Ref<Collider> glass = GlassAt(FingerAt());
  const Ref<Collider> home = before ? GlassBelow(before.Position()) : Ref<Collider>();
  if (before && glass && glass != home) return Run(HopInto(home && IsFull(glass) ? home : glass, before.Get<Body>()));
  if (!ball || ball == before) return;
  tapped_ = ball;
  blinking_ = ball.FadeTo(0.5, 0.35s).ThereAndBack(Looping);
}

Ref<Collider> ColorBallDragScript::GlassAt(Vec place) const {
  for (Ref<Collider> collider : object.All<Collider>())
    if (collider.Tag() == "Bottle" && !collider->IsTrigger() && collider->Bounds().Contains(place)) return collider;
  return {};
}

Ref<Collider> ColorBallDragScript::GlassBelow(Vec place) const {
  for (Ref<Collider> collider : object.All<Collider>()) {
    const Rect glass = collider->Bounds();
    const bool isAbove = place.x > glass.x && place.x < glass.x + glass.width && place.y > glass.y;
    if (collider.Tag() == "Bottle" && !collider->IsTrigger() && isAbove) return collider;
  }
  return {};
}

bool ColorBallDragScript::IsFull(Ref<Collider> glass) const {
  const float neck = glass->Bounds().y + glass->Bounds().height - 0.8f;
  return std::ranges::any_of(object.All<ColorBall>(), [=, this](Node ball) {
    return ball != held_ && ball.Position().y > neck && GlassBelow(ball.Position()) == glass;
  });
}

Sequence ColorBallDragScript::HopInto(Ref<Collider> into, Ref<Body> ball) {
  const Rect glass = into->Bounds();
  const float above = glass.y + glass.height + 0.8f;
  ball->SetEnabled(false);
  co_await ball.MoveTo({.y = above}, 0.2s, Ease::OutSine);
  co_await ball.MoveTo({.x = glass.Centre().x}, 0.2s, Ease::InOutSine);
  ball->SetEnabled(true);
}
COMPONENT(ColorBall);
COMPONENT(ColorBallDragScript);
