#include "levels/arcade/CatchDoll/claw.h"

#include <cmath>
#include <numbers>

#include "engine/random.h"
#include "ui/InGameView/in_game_view.h"

namespace Catch {

using enum EventType;
using Part = E_ClawCompositionType;

constexpr float moveSpeed = 2.4f, grabSpeed = 3.2f, retreatSpeed = 2.4f;
constexpr Seconds openingTime = 0.2s;
constexpr Seconds remainTime = 0.7s;  // how much longer the claw goes down once both fingers have touched something
constexpr Seconds stopTime = 0.7s;    // pause at the bottom, while the fingers close
constexpr float entryHeight = 11, restHeight = 9;
constexpr float lowestHeight = 2.76f;  // at this height, closing fingers just clear the floor

static float SidewaysLimit() { return Global::IS_IPAD ? 5.5f : Global::IS_IPHONEX ? 3 : 4; }

ClawController::ClawController() : MustSuccessIndex(Random::Int(1, 3)) {
  On(BubbleSpawnFinish, {this, &ClawController::SpawnAnim});
  On(MoveLeftBegin, {this, [this] { BeginMove(isMovingLeft_); }});
  On(MoveLeftEnd, {this, [this] { EndMove(isMovingLeft_); }});
  On(MoveRightBegin, {this, [this] { BeginMove(isMovingRight_); }});
  On(MoveRightEnd, {this, [this] { EndMove(isMovingRight_); }});
  On(EventType::TryGrab, {this, &ClawController::TryGrab});
  On<Part>(ClawCheck, {this, [this](Part part) { touched_.insert(part); }});
  On(MoveUpNow, {this, [this] { isBetweenWalls_ = true; }});
  On<Bubbles>(GetGrabProp, {this, [this](Bubbles balls) { propBubbles_ = std::move(balls); }});
  On<Bubbles>(HoldGrabBubble, {this, &ClawController::HoldBubble});
  On(ClaimGrabProp, {this, &ClawController::TryClaimReward});
  On(EffectDestroy, {this, [this] { canGrab_ = true; }});
  On(AdsRewardClaimOver, {this, [this] { crane_.Show(), CatchCount = 1; }});
  On(CloseClawMachine, {this, [this] { object.Destroy(); }});
  crane_.SetPosition({0, entryHeight});  // also moves what hangs on the rope, so this comes before the hinges connect
}

void ClawController::BeforeFirstFrame() {
  topBox_->SetEnabled(false);
  catchNumCallback(CatchCount);
}

Sequence ClawController::SpawnAnim() {
  canGrab_ = false;
  EventCenter::BroadcastEvent(ClawEmergeBegin);
  co_await rope_.MoveTo({0, restHeight}, 2.5s);
  topBox_->SetEnabled(true);
  canGrab_ = true;
  EventCenter::BroadcastEvent(ClawEmergeEnd);
}

// ---- A try

Sequence ClawController::TryGrab() {
  isSuccess = 4 - CatchCount == MustSuccessIndex;  // a press during a try changes this, too
  if (CatchCount <= 0 || !canGrab_) co_return;
  canGrab_ = IsClaimed = false;
  catchNumCallback(--CatchCount);
  PlaySound("catch_button");

  EventCenter::BroadcastEvent(GrabBegin);
  co_await openingTime;
  EventCenter::BroadcastEvent(GrabMoveBegin);
  co_await GoDown();
  EventCenter::BroadcastEvent(GrabMoveEnd);
  co_await NextFrame;
  EventCenter::BroadcastEvent(GrabCheck);
  co_await stopTime;
  co_await GoUp();
  EventCenter::BroadcastEvent(CheckGrabProp);
  EventCenter::BroadcastEvent(ClaimGrabProp);
}

Sequence ClawController::GoDown() {
  auto isDown = [this] { return HasTouched(Part::Top) || rope_.Position().y <= lowestHeight; };
  touched_.clear();
  isBetweenWalls_ = false;
  rope_->SetVelocity({.y = -grabSpeed});
  co_await Until([&] { return isDown() || (HasTouched(Part::Left) && HasTouched(Part::Right)); });
  Awaitable digging = After(remainTime, [] {});
  co_await Until([&] { return isDown() || isBetweenWalls_ || !digging.IsRunning(); });
  rope_->SetVelocity({.y = 0});
}

Sequence ClawController::GoUp() {
  rope_->SetVelocity({.y = retreatSpeed});
  co_await Until([this] { return HasTouched(Part::Anchor); });
  rope_->SetVelocity({.y = 0});
}

void ClawController::HoldBubble(Bubbles balls) {
  propBubbles_ = std::move(balls);
  for (Node ball : propBubbles_) {
    ball.Get<Body>()->SetType(BodyType::Kinematic);
    ball.Get<Collider>()->SetTrigger(true);  // else the ball would lift the whole heap
    ball.SetParent(clawAnchor_);
  }
}

// Gives the caught dolls to the player. After a catch, the claw is busy until the stars have disappeared.
void ClawController::TryClaimReward() {
  IsClaimed = !propBubbles_.empty();
  canGrab_ = !IsClaimed;
  if (!IsClaimed) isSuccessCallback(false);
  for (Ref<PropBubble> ball : std::exchange(propBubbles_, {})) Claim(ball);
  if (CatchCount == 0) runOutCatchCountCallback();
  EventCenter::BroadcastEvent(BackToInitState);
}

void ClawController::Claim(Ref<PropBubble> ball) {
  Node stars = object.CreateCopy(effect_);
  stars.SetPosition(ball.Position());
  stars.Show();

  const std::string name = ball.Name();
  UserData::SetDollUnlock(name);
  UserData::SetLatestDollName(name);
  const Node doll = ball->Doll();
  const Vec from = CameraNamed("UICamera")->ToWorld(MainCamera()->ToScreen(doll.Position()));
  Run(ViewController::GetView<InGameView>("InGameView")
          ->PlayFinishDollFlyAnimation({from.x, from.y}, doll.Angles().z, doll.WorldScale().x, name,
                                       {this, [this] { isSuccessCallback(true); }}));
  ball.Destroy();
}

// ---- Moving sideways. This can only begin while the claw is free, but goes on when a try begins.

void ClawController::BeginMove(bool& isMoving) {
  if (!canGrab_) return;
  PlaySound("catch_move");
  isMoving = true;
}

void ClawController::EndMove(bool& isMoving) {
  if (std::exchange(isMoving, false)) SoundMgr::StopSoundPlayer();
}

void ClawController::EveryPhysicsStep(Seconds) {
  const Vec at = rope_.Position();
  bool goesLeft = isMovingLeft_ && at.x > -SidewaysLimit(), goesRight = isMovingRight_ && at.x < SidewaysLimit();
  rope_->SetVelocity({.x = moveSpeed * float(goesRight - goesLeft)});
  if (at.y <= lowestHeight && rope_->Velocity().y < 0) rope_->SetVelocity({.y = 0});
}

// The cord has no physics: its drawing is stretched from the trolley to the swinging head.
void ClawController::AfterMoves(Seconds) {
  trolley_.SetPosition({.x = rope_.Position().x});
  way_.Show(canGrab_ && CatchCount > 0);
  const Vec way = eye_.Position() - cord_.Position();
  cord_.SetAngles({.z = std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>});
  cord_.SetScale({.y = (Length(way) + 0.1f) / cord_.SpriteSize().y});
}
COMPONENT(ClawController);

}  // namespace Catch
