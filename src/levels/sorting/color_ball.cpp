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
  bodySpeed = 30;          // a faster ball would get through the glass
  ignoresOwnLayer = true;  // the held ball passes through other balls, so even a buried one can be picked up
  onTake = {this, &ColorBallDragScript::Take};
  onDrop = {this, &ColorBallDragScript::PutDown};
}

Sequence ColorBallDragScript::SortUntil(std::function<bool()> isSorted) {
  SetTouchDownAndTouchUpCallback({this, [this] { pause_.Stop(), isLeftAlone_ = false; }},
                                 {this, [this] { pause_ = After(1s, [this] { isLeftAlone_ = true; }); }});
  Init();
  co_await Until([=, this] { return isLeftAlone_ && isSorted(); });  // a ball may still roll into place
  Unload();
  if (tapped_) LetFall(tapped_);
}

Node ColorBallDragScript::Find(const Finger& finger) const {
  std::vector<Ref<Collider>> balls = CollidersAt(finger.position, {.nameContains = takes[0]});
  std::erase_if(balls, [this](Node ball) {  // skips balls that are hopping into a bottle
    return ball != tapped_ && ball.Get<Body>() && !ball.Get<Body>()->IsEnabled();
  });
  if (!balls.empty()) return balls[0];
  return tapped_ ? Node() : NearestInGlass(finger.WorldPoint(object.Position().z));
}

// For a touch on a bottle that hits no ball: the nearest ball in that bottle.
Node ColorBallDragScript::NearestInGlass(Vec place) const {
  constexpr float reach = 0.9;
  const Ref<Collider> glass = GlassAt(place);
  Node nearest;
  for (Node ball : object.All<ColorBall>()) {
    const float way = Length(ball.Position() - place);
    const bool isThere = glass && ball.IsShown() && ball.Get<Body>()->IsEnabled() && GlassAt(ball.Position()) == glass;
    if (isThere && way < (nearest ? Length(nearest.Position() - place) : reach)) nearest = ball;
  }
  return nearest;
}

void ColorBallDragScript::Take(Node ball) {
  if (!std::exchange(hasPlayBegun_, true)) Send("Begin_Interact");
  startBottle_ = GlassBelow(ball.Position());
  if (ball == tapped_) LetFall(ball);
  whenTaken_(ball);
}

void ColorBallDragScript::PutDown(Node ball) {
  ball.Get<Body>()->DragTo(ball.Position());  // cancels the last drag, which could push a neighbour through the glass
  whenLetGo_(ball);
  const Ref<Collider> glass = FindWhereLetGo(ball, [=, this] { return GlassBelow(ball.Position()); });
  if (startBottle_ && glass && glass != startBottle_ && IsFull(glass)) Run(HopInto(startBottle_, ball.Get<Body>()));
  else if (glass && glass != GlassAt(ball.Position())) Run(HopInto(glass, ball.Get<Body>()));
}

// A press that picks up no ball gets no release event, so it counts as a tap at once. This tap may choose the bottle
// for the lifted ball.
void ColorBallDragScript::HandleGrab(const Finger& finger) {
  BallPicker::HandleGrab(finger);
  if (!IsHeld()) Tap({}, finger.WorldPoint(object.Position().z));
}

void ColorBallDragScript::HandleRelease(const Finger& finger) {
  const Node ball = held_;
  BallPicker::HandleRelease(finger);
  if (finger.isTap) return Tap(ball, FingerAt());
  const Node before = ball ? std::exchange(tapped_, Node()) : Node();
  if (before && before != ball) LetFall(before);
}

void ColorBallDragScript::Tap(Node ball, Vec place) {
  const Node before = std::exchange(tapped_, Node());
  if (before && before == ball) return;  // a second tap on the lifted ball: Take has already let it fall back
  if (before) {
    const Ref<Collider> glass = GlassBelow(place);
    const Ref<Collider> into = glass && !IsFull(glass) ? glass : GlassBelow(before.Position());
    if (into) Run(HopInto(into, before.Get<Body>()));
    return;
  }
  if (!ball) return;
  tapped_ = ball;
  if (const Ref<Collider> own = GlassBelow(ball.Position())) Run(RiseAbove(own, ball.Get<Body>()));
}

Ref<Collider> ColorBallDragScript::GlassAt(Vec place) const {
  const Ref<Collider> below = GlassBelow(place);
  return below && below->Bounds().Contains(place) ? below : nullptr;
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
  const Rect place = glass->Bounds(), neck(place.x, place.y + place.height - 1.2f, place.width, 1.6);
  return std::ranges::any_of(object.All<ColorBall>(), [=, this](Node ball) {
    const Ref<Body> body = ball.Get<Body>();  // a ball that is still falling through the neck doesn't count
    return ball != held_ && body->IsEnabled() && neck.Contains(ball.Position()) && Length(body->Velocity()) < 2;
  });
}

void ColorBallDragScript::LetFall(Node ball) {
  ball.StopTweens();
  ball.Get<Body>()->SetEnabled(true);
}

Sequence ColorBallDragScript::HopInto(Ref<Collider> into, Ref<Body> ball) {
  co_await RiseAbove(into, ball);
  ball->SetEnabled(true);
}

// A ball that is already over the neck stays where it is.
Sequence ColorBallDragScript::RiseAbove(Ref<Collider> glass, Ref<Body> ball) {
  const Rect place = glass->Bounds();
  const Vec above(place.Centre().x, place.y + place.height + 0.8f);
  const bool isOut = ball.Position().y > place.y + place.height;
  ball.StopTweens();
  ball->SetEnabled(false);
  if (!isOut) co_await ball.MoveTo({.y = above.y}, 0.2s, Ease::OutSine);
  if (!isOut || std::abs(ball.Position().x - above.x) > 0.3f) co_await ball.MoveTo(above, 0.2s, Ease::InOutSine);
}
COMPONENT(ColorBall);
COMPONENT(ColorBallDragScript);
