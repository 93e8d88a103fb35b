#include "puzzles/domino/domino_item.h"

#include <numbers>

#include "engine/messages.h"
#include "game/game_config.h"
#include "services/vibration.h"

namespace Domino {

namespace {

constexpr float fallenTilt = 10, leastMove = 1;  // degrees
constexpr Seconds fallCheckInterval = 0.1s / pace;

// From upright, whichever way it leans.
float TiltOf(Node thing) {
  const Vec up = thing.WayToWorld({0, 1, 0});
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

// ---- The chain

void DominoItem::FallDown(Vec forceDir, float fallForce) {
  if (!canFall_) return;
  Send(GameConfig::EVENT::DOMINO_FALL);
  Topple(forceDir, fallForce);
  Vibration::VibratePeek();
  PartRow();
}

void DominoItem::AddFallForce(Vec forceDir, float fallForce) {
  if (!canFall_) return;
  SoundMgr::PlayDominoPushSounds();
  Topple(forceDir, fallForce);
  if (IsFromTheSide(forceDir)) PartRow();
}

bool DominoItem::FallByItself() {
  const bool stood = canFall_;
  AddFallForce(Front(), ItemFallForce + 10);
  return stood;
}

void DominoItem::Topple(Vec way, float force) {
  canFall_ = false;
  if (IsFromTheSide(way)) way = TippingWay(way);
  body_->AddForce(way * (force * pace), object.Position() + Vec(0, object.WorldScale().y));
}

bool DominoItem::IsFromTheSide(Vec way) const { return std::abs(Dot(way, Front())) < 0.7f; }

// It only tips to its front or to its back: if it can't tell, as its row goes.
Vec DominoItem::TippingWay(Vec way) const { return Dot(way, Front()) < -0.2f ? Front() * -1 : Front(); }

// Hit in the middle of a row, it may fly aside and meet none. So both halves of the row fall away from it.
void DominoItem::PartRow() {
  constexpr float neighbourhood = 0.4f;
  for (Ref<DominoItem> other : object.Parent().All<DominoItem>()) {
    const Vec way = other.Position() - object.Position();
    if (other->canFall_ && Length(way) < neighbourhood) other->AddFallForce(way / Length(way), ItemFallForce + 10);
  }
}

void DominoItem::WhenMet(Ref<Collider> met) {
  Ref<DominoItem> other = met.Above<DominoItem>();
  if (canFall_ || !other || !other->canFall_) return;
  const Vec way = other.Get<SpaceCollider>()->NearestPoint(object.Position()) - object.Position();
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

Sequence DominoItem::Gleam() {
  co_await tile_.ColorTo("#ffffff", 0.1s);
  co_await tile_.ColorTo(data_.FallEndColor, 0.4s);
}
COMPONENT(DominoItem);

}  // namespace Domino
