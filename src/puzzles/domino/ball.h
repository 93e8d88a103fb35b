// The ball: a finger draws it back like a sling, or pushes it forward. It bounces off one wall, and stops at the first
// domino.
#ifndef PUZZLES_DOMINO_BALL_H
#define PUZZLES_DOMINO_BALL_H

#include "engine/line.h"
#include "engine/space.h"
#include "levels/toolkit/props/judged_ball.h"

namespace Domino {

class Ball : public JudgedBall {
 public:
  Ball();
  Sequence Launched();                    // it takes fingers until one has let it go
  Vec AimAt(Vec place, Vec ahead) const;  // straight or by way of a wall, so that it arrives there going ahead
  Lasting ShowShot(Vec aim);              // its line, as long as it is kept
  Sequence Cor_ResultCheck();             // until nothing has happened for a while. Then it stops, wherever it is
  void ResetState();
  bool IsJustPoked() { return std::exchange(isPoked_, false); }  // by somebody who doesn't know yet what it does

 private:
  enum class E_BallMoveState { Init, WillMove, HasMoved };
  struct Reflection {
    Vec from, way;  // the longer the way, the faster it goes on
  };

  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  bool HoldsOn() const override { return isPulled_; }
  Vec PullOf(const Finger&) const;
  std::optional<Vec> AimOf(const Finger&) const;
  bool IsMeant(const Finger&) const;
  void ShowWay(float pull);
  void ClearLines();
  void DrawDebug() override;
  void Rush();
  void WhenMet(Ref<Collider>) override;
  void Reflect();
  void Knock(Node domino);
  void Stop();
  void AfterMoves(Seconds) override;

  Ref<SpaceBody> body_ = object.Add<SpaceBody>();
  Ref<Line> line_ = Child("Line"), reflectLine_ = Child("reflectLine");
  Ref<Trail> trail_ = Child("Trail");
  Node skin_ = Child("Skin");

  const Vec initSpawnPos_ = object.Position(), initSkinAngles_ = skin_.Angles();
  E_BallMoveState ballMoveState_ = E_BallMoveState::Init;
  Vec forward_{0, 0, 1};
  std::optional<Reflection> reflection_;  // as the second line has shown it
  Vec rolledFrom_ = initSpawnPos_;
  Seconds touchedAt_{};
  std::uint64_t fingersOfLastTry_ = FingersSoFar();  // a careless touch among them would shoot
  bool isTaken_ = false, isVibrated_ = false, isPulled_ = false, isPoked_ = false;
};

}  // namespace Domino
#endif
