#include "puzzles/domino/ball.h"

#include <numbers>

#include "engine/geometry.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "game/game_config.h"
#include "levels/toolkit/touch/strokes.h"
#include "puzzles/domino/domino_item.h"
#include "services/vibration.h"

namespace Domino {

namespace {

constexpr float rushSpeed = 10;
constexpr float deadZone = 0.02f;     // pulls whose squared length is below this don't aim
constexpr float fingerAhead = 0.55f;  // z offset that makes the pull zero when the finger is exactly on the ball
constexpr float longestReflection = 2.5f;
constexpr float grip = 0.35f;  // within this distance a finger grabs the ball
// Length of a stroke, in pixels on a phone. A shorter stroke shoots only if the finger has held the ball for longer
// than carelessTouch.
constexpr float carelessStroke = 120;
constexpr Seconds carelessTouch = 0.35s;

Vec Flat(Vec way) { return {way.x, 0, way.z}; }

}  // namespace

Ball::Ball() { trail_->SetGrowing(false); }

// ---- Aiming

Sequence Ball::Launched() {
  EnableTouchInput({.afterCount = fingersOfLastTry_});
  co_await Until([this] { return ballMoveState_ == E_BallMoveState::HasMoved; });
  DismissTouchInput();
}

void Ball::HandleFingerDown(const Finger& finger) {
  if (!finger.isAlone) return;
  touchedAt_ = GameTime();
  isTaken_ = Length(PullOf(finger)) < grip;
}

Vec Ball::PullOf(const Finger& finger) const {
  const Vec target = MainCamera()->ToWorld({finger.position.x, finger.position.y, -MainCamera().Position().z});
  return Flat(object.Position() - target - Vec(0, 0, fingerAhead));
}

bool Ball::IsMeant(const Finger& finger) const {
  return Length(AsOnPhone(finger.swipe)) > carelessStroke || (isTaken_ && GameTime() - touchedAt_ > carelessTouch);
}

// The direction of the shot. Pulling back shoots in the opposite direction, wherever the finger went down. Pushing the
// ball forward shoots towards the finger.
std::optional<Vec> Ball::AimOf(const Finger& finger) const {
  const Vec pull = PullOf(finger);
  if (Dot(pull, pull) <= deadZone || !IsMeant(finger)) return std::nullopt;
  if (pull.z > -0.15f * std::abs(pull.x)) return pull;
  const std::optional<Vec> place = MainCamera()->RayThrough(finger.position).AtHeight(object.Position().y);
  return isTaken_ && place ? std::optional(Flat(*place - object.Position())) : std::nullopt;
}

void Ball::HandleFingerUpdate(const Finger& finger) {
  if (!finger.isAlone || ballMoveState_ == E_BallMoveState::HasMoved) return;
  isPulled_ = finger.isSwiping;
  const std::optional<Vec> aim = AimOf(finger);
  if (!aim) {
    ballMoveState_ = E_BallMoveState::Init;
    return ClearLines();
  }
  if (!std::exchange(isVibrated_, true)) Vibration::VibratePeek();
  ballMoveState_ = E_BallMoveState::WillMove;
  forward_ = *aim / Length(*aim);
  ShowWay(Length(*aim));
}

void Ball::ShowWay(float pull) {
  const std::optional<Hit> hit = FirstHit(forward_);
  if (!hit) return;
  ClearLines();
  reflection_.reset();
  line_->SetWorldPoints({object.Position(), hit->point});
  if (hit->collider.Tag() != "Wall") return;
  const Vec mirrored = Flat(Mirrored(forward_, *hit));
  reflection_ = {hit->point, mirrored * (longestReflection * std::min(pull, 1.f))};
  reflectLine_->SetWorldPoints({reflection_->from, reflection_->from + reflection_->way});
}

void Ball::ClearLines() {
  line_->SetWorldPoints({});
  reflectLine_->SetWorldPoints({});
}

Vec Ball::AimAt(Vec place, Vec ahead) const {
  constexpr float cushion = 2.24f;  // x of the ball's centre when it bounces off a wall
  Vec best;
  float bestFit = -1;
  for (float wall : {0.f, -cushion, cushion}) {
    Vec way = Flat(place - object.Position()), onwards = ahead;
    if (wall != 0) way.x = 2 * wall - way.x, onwards.x = -ahead.x;  // mirrored at the wall
    way = way / Length(way);
    if (const float fit = Dot(way, onwards); fit > bestFit) bestFit = fit, best = way;
  }
  return best;
}

Lasting Ball::ShowShot(Vec aim) {
  forward_ = aim;
  ShowWay(1);
  return Lasting([ball = Ref<Ball>(this)] {
    if (ball && ball->ballMoveState_ == E_BallMoveState::Init) ball->ClearLines();
  });
}

void Ball::DrawDebug() {
  if (ballMoveState_ != E_BallMoveState::HasMoved) DrawWay(forward_);
}

void Ball::HandleFingerUp(const Finger& finger) {
  isVibrated_ = isPulled_ = false;
  if (ballMoveState_ == E_BallMoveState::HasMoved) return;
  ClearLines();
  if (!finger.isLifted || !finger.isAlone) return void(ballMoveState_ = E_BallMoveState::Init);
  if (ballMoveState_ == E_BallMoveState::WillMove) return Rush();
  isPoked_ = true;
}

// ---- Rolling

void Ball::Rush() {
  ballMoveState_ = E_BallMoveState::HasMoved;
  body_->SetVelocity(forward_ * rushSpeed);
  trail_->SetGrowing(true);
  Send(GameConfig::EVENT::DOMINO_RUSH);
}

void Ball::WhenMet(Ref<Collider> other) {
  if (body_->Type() != BodyType::Dynamic) return;
  if (other.Get<DominoItem>()) return Knock(other);
  if (other.Tag() != "Wall") return;
  PlaySound("bounce");
  if (other->IsTrigger()) Reflect();
}

// At the first wall the ball continues exactly as the line has shown. At the second it stops.
void Ball::Reflect() {
  body_->SetVelocity(Vec());
  const std::optional<Reflection> shown = std::exchange(reflection_, {});
  if (!shown) return;
  object.SetPosition({.x = shown->from.x, .z = shown->from.z});
  body_->SetVelocity(shown->way * (0.8f * rushSpeed));
  Send(GameConfig::EVENT::DOMINO_COLLISION);
}

void Ball::Knock(Node domino) {
  PlaySound("bounce");
  Stop();
  const Vec way = domino.Get<Collider3D>()->WorldCentre() - object.Position();
  domino.Get<DominoItem>()->FallDown(way / Length(way), ItemFallForce * 1.5f);
  RefreshCheckTimer();
  Send(GameConfig::EVENT::DOMINO_COLLISION);
}

// The body doesn't rotate, so that nothing deflects it. Only the skin rolls.
void Ball::AfterMoves(Seconds) {
  const Vec way = Flat(object.Position() - std::exchange(rolledFrom_, object.Position()));
  if (Length(way) == 0) return;
  const float degrees = Length(way) / initSpawnPos_.y * 180 / std::numbers::pi_v<float>;
  skin_.SetAngles(TurnedAbout(skin_.Angles(), Vec(way.z, 0, -way.x) / Length(way), degrees));
}

// ---- The end of a try

Sequence Ball::Cor_ResultCheck() {
  while (checkTimer_ > 0s) {
    const Seconds before = GameTime();
    co_await NextFrame;
    checkTimer_ -= GameTime() - before;
  }
  fingersOfLastTry_ = FingersSoFar();
  Stop();
  trail_.Hide();
}

void Ball::Stop() {
  body_->SetType(BodyType::Kinematic);
  trail_->SetGrowing(false);
}

void Ball::ResetState() {
  object.SetPosition(rolledFrom_ = initSpawnPos_);
  skin_.SetAngles(initSkinAngles_);
  trail_.Show();
  body_->SetType(BodyType::Dynamic);
  ballMoveState_ = E_BallMoveState::Init;
  reflection_.reset();
  checkTimer_ = laterCheckInterval;
  Send(GameConfig::EVENT::REPLAY);
}

}  // namespace Domino
