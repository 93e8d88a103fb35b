/*
 * Takes a domino from standing through its fall to rest, and passes the push on. A push from the
 * ball or from another domino clears canFall_, so each domino is pushed at most once; from then
 * on, an unpushed domino that it meets gets a push in turn. EveryFrame only watches the tilt: it
 * starts the colours when the fall begins, and freezes the body once it lies still.
 */
#include "puzzles/domino/domino_item.h"

#include <numbers>

#include "engine/messages.h"
#include "game/game_config.h"
#include "services/vibration.h"

namespace Domino {

namespace {

constexpr float fallenTilt = 10, leastMove = 1;  // degrees
constexpr Seconds fallCheckInterval = 0.1s;

// Degrees from upright, in any direction.
float TiltOf(Node node) {
  const Vec up = node.DirectionToWorld({0, 1, 0});
  // Gives 0 for upright, 90 for lying flat and 180 for upside down.
  return std::atan2(std::hypot(up.x, up.z), up.y) * 180 / std::numbers::pi_v<float>;
}

}  // namespace

DominoItem::DominoItem()
    : whenKnocked_(Listen(GameConfig::EVENT::DOMINO_FALL, {this, [this] { body_->SetType(BodyType::Dynamic); }})),
      whenWon_(Listen(GameConfig::EVENT::GAMEWIN, {this, [this] { body_->SetType(BodyType::Kinematic); }})) {}

void DominoItem::Stand(const ItemData& data, Callback<> whenFalling) {
  data_ = data;
  whenFalling_ = std::move(whenFalling);
  object.SetLocalPosition(data.ItemPos);
  object.SetLocalAngles(data.EulerAngle);
  tile_.SetColor(data.ItemColor);
}

// ---- Pushing

void DominoItem::FallDown(Vec forceDir, float fallForce) {
  if (!canFall_) return;
  // Comes before the push because a kinematic body ignores forces, and this message makes the
  // bodies dynamic.
  Send(GameConfig::EVENT::DOMINO_FALL);
  Topple(forceDir * fallForce);
  Vibration::VibratePeek();
}

void DominoItem::AddFallForce(Vec forceDir, float fallForce) {
  if (!canFall_) return;
  SoundMgr::PlayDominoPushSounds();
  Topple(forceDir * fallForce);
}

void DominoItem::Topple(Vec force) {
  canFall_ = false;
  body_->AddForce(force, object.Position() + Vec(0, object.WorldScale().y));
}

void DominoItem::WhenMet(Ref<Collider> met) {
  Ref<DominoItem> other = met.GetInParents<DominoItem>();
  if (canFall_ || !other || !other->canFall_) return;
  const Vec way = other.Get<Collider3D>()->NearestPoint(object.Position()) - object.Position();
  // The length is 0 if this domino's position is inside the other's collider; then there is no
  // direction to push in.
  if (Length(way) > 0) other->AddFallForce(way / Length(way), ItemFallForce + 10);
}

// ---- The fall

void DominoItem::EveryFrame(Seconds passed) {
  if (state_ == Resting) return;
  const float tilt = TiltOf(object);
  if (state_ == Upright) {
    if (tilt <= fallenTilt) return;
    state_ = Falling;
    Run(ColorAnim());
    whenFalling_();
  } else if (std::abs(tilt - preAngle_) > leastMove) {
    // Changes only after a move of more than leastMove, so slow creeping adds up: from 40, a tilt
    // of 40.6 is ignored, but 41.2 restarts the timer.
    preAngle_ = tilt;
    timer_ = 0s;
  } else if ((timer_ += passed) >= fallCheckInterval / 3) {
    state_ = Resting;
    body_->SetType(BodyType::Kinematic);
  }
}

Sequence DominoItem::ColorAnim() {
  co_await tile_.ColorTo(data_.FallBeginColor, 0.2s);
  co_await tile_.ColorTo(data_.FallEndColor, 0.4s);
}
COMPONENT(DominoItem);

}  // namespace Domino
