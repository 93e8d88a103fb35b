#include "levels/arcade/CatchDoll/doll_balls.h"

#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/random.h"

namespace Catch {

namespace {

constexpr int firstDollInBall = 1, firstBareDoll = 51;
constexpr int rowLength = 4;
constexpr float ballScale = 0.85f, scaleSpread = 0.03f;
constexpr float nearestToEdge = 0.9f, lowestBall = -4, topSpeed = 7;
constexpr Seconds effectTime = 1.2s;  // by then the doll has reached the album, and its try is marked as won

// Start position of a ball. Rows after the first are shifted, so that the balls tumble.
Vec PlaceOfBall(int index) {
  int row = index / rowLength, column = index % rowLength;
  return {(row == 0 ? -2.5f : -1.55f) + 1.6f * float(column), 3 - 2 * float(row)};
}

}  // namespace

void PropBubble::SetDoll(int number) {
  object.SetName(std::to_string(number));
  doll_.SetSprite(GameConfig::PATH::CATCH_DOLL_PATH + object.Name() + ".png");
}

// Keeps the ball in the machine. Nothing stops the claw, so it could press the ball through the glass or the floor.
void PropBubble::BeforeFirstFrame() {
  const Rect view = MainCamera()->View();
  body_->KeepWithin(Rect{view.x + nearestToEdge, lowestBall, view.width - 2 * nearestToEdge, view.height});
  Run(GoWhenOutOfSight());
}

void PropBubble::EveryPhysicsStep(Seconds) {
  if (float speed = Length(body_->Velocity()); speed > topSpeed)
    body_->SetVelocity(body_->Velocity() * (topSpeed / speed));
}

Sequence PropBubble::GoWhenOutOfSight() {
  co_await GoneFromView(doll_);
  object.Destroy();
}

void PropBubble::AfterMoves(Seconds) {
  doll_.SetAngles({.z = rocks_ * std::sin(object.Angles().z * std::numbers::pi_v<float> / 180)});
  if (shine_) shine_.SetAngles({.z = 0});
}
COMPONENT(PropBubble);

std::vector<int> CalculateSpawnType(int count, bool hasBalls) {
  const int first = hasBalls ? firstDollInBall : firstBareDoll;
  const int kinds = hasBalls ? GameConfig::Data::DOLL_TOTAL_COUNT : GameConfig::Data::DOLL_TOTAL_New_COUNT;
  std::vector<int> dolls(kinds);
  std::iota(dolls.begin(), dolls.end(), first);
  Random::Shuffle(dolls);
  while (std::ssize(dolls) < count) dolls.push_back(Random::Int(first, first + kinds));
  dolls.resize(std::max(count, 0));
  return dolls;
}

Sequence BubbleSpawner::SpawnBegin() {
  const std::vector<int> dolls = CalculateSpawnType(randomDollNum_, hasBalls_);
  for (int placed = 0; int doll : dolls) {
    Node ball = object.CreateCopy(ballList_[hasBalls_ ? Random::Int(0, int(ballList_.size())) : 0]);
    ball.Get<PropBubble>()->SetDoll(doll);
    ball.SetScale(ballScale + Random::Float(-scaleSpread, scaleSpread));
    ball.SetPosition(PlaceOfBall(placed++));
    ball.Show();
    bool endsRow = placed % rowLength == 0 || placed == randomDollNum_;
    for (int frames = endsRow ? 3 : 1; frames > 0; frames--) co_await NextFrame;
  }
  EventCenter::BroadcastEvent(EventType::BubbleSpawnFinish);
}
COMPONENT(BubbleSpawner);

void Effect::BeforeFirstFrame() {
  object.Get<Particles>()->Play();
  After(effectTime, [this] { DestroySelf(); });
}

void Effect::DestroySelf() {
  EventCenter::BroadcastEvent(EventType::EffectDestroy);
  object.Destroy();
}
COMPONENT(Effect);

}  // namespace Catch
