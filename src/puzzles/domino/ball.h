// The ball. A finger pulls it back like a slingshot, or pushes it forward. It bounces off one wall, and stops at the
// first domino.
#ifndef PUZZLES_DOMINO_BALL_H
#define PUZZLES_DOMINO_BALL_H

#include "engine/line.h"
#include "engine/space.h"
#include "levels/toolkit/props/judged_ball.h"

namespace Domino {

class Ball : public JudgedBall {
 public:
  Ball();
  Sequence Launched();  // lets the player aim, and ends with the shot
  // Returns the direction in which to shoot, straight or off a wall, so that the ball reaches `place` moving roughly in
  // the direction `ahead`.
  Vec AimAt(Vec place, Vec ahead) const;
  Lasting ShowShot(Vec aim);   // shows the line of a shot until the handle is destroyed
  Sequence Cor_ResultCheck();  // waits until nothing has fallen for a while, then stops the ball
  void ResetState();
  bool IsJustPoked() { return std::exchange(isPoked_, false); }  // true once after a touch that didn't shoot

 private:
  enum class E_BallMoveState { Init, WillMove, HasMoved };
  struct Reflection {
    Vec from, way;  // the length of `way` sets the speed after the bounce
  };

  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  bool KeepsFinger() const override { return isPulled_; }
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

  Ref<Body3D> body_ = object.Add<Body3D>();
  Ref<Line> line_ = Child("Line"), reflectLine_ = Child("reflectLine");
  Ref<Trail> trail_ = Child("Trail");
  Node skin_ = Child("Skin");

  const Vec initSpawnPos_ = object.Position(), initSkinAngles_ = skin_.Angles();
  E_BallMoveState ballMoveState_ = E_BallMoveState::Init;
  Vec forward_{0, 0, 1};
  std::optional<Reflection> reflection_;  // the bounce that the second line shows
  Vec rolledFrom_ = initSpawnPos_;
  Seconds touchedAt_{};
  // Fingers that went down before the end of the last try are ignored: a careless touch would shoot.
  std::uint64_t fingersOfLastTry_ = FingersSoFar();
  bool isTaken_ = false, isVibrated_ = false, isPulled_ = false, isPoked_ = false;
};

}  // namespace Domino
#endif
