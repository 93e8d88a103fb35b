// The player pulls back from the balls, as with a slingshot, to shoot them all at numbered bricks. Each turn adds a
// ball, until no brick is left in front of the little dragon.
#include <cmath>

#include "engine/body.h"
#include "engine/geometry.h"
#include "engine/line.h"
#include "engine/ui.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/finger_follower.h"

namespace {

constexpr float floorLine = -7.9;
constexpr float shortestPull = 0.1414, sight = 100;
// Lowest vertical speed of a ball, in units per second. A flatter ball would bounce from wall to wall for a long time.
constexpr float leastClimb = 0.73;
constexpr Seconds shootInterval = 0.05s, slideTime = 0.2s;
constexpr Vec labelOffset{-0.01448, 0.033}, brickPitch{1.5, -1.1};
constexpr SoundName hitSounds[] = {"pop_1", "pop_2", "pop_3"};
// Colours of bricks with 1, 2, 3 and more hits left.
constexpr const char* brickColors[] = {"#fff0a8", "#ffc98a", "#ffa8a0", "#f9a3d0", "#9fe6d2", "#9fd6ff"};

class BounceBall : public Component {
 public:
  Callback<Node> onHitGround;

  void ComeDown() {
    if (!isStopped_) Move({0, -1});
  }

  void Move(Vec dir) {
    isStopped_ = false;
    body_->SetVelocity(Unit(dir) * moveSpeed_);
  }

 private:
  void WhenMet(Ref<Collider> other) override {
    if (isStopped_) return;
    if (other.Tag() == "Finish") {
      isStopped_ = true;
      body_->SetVelocity(Vec());
      onHitGround(object);
    } else if (other.Tag() == "HitObj") {
      PlaySound(hitSounds[hits_++ % std::size(hitSounds)]);
    } else if (std::abs(body_->Velocity().y) < leastClimb) {
      body_->SetVelocity(body_->Velocity() + Vec(0, -3));
    }
  }

  // Keeps the ball's speed up. A hit on two bricks at once may slow it down.
  void EveryPhysicsStep(Seconds) override {
    const Vec velocity = body_->Velocity();
    if (!isStopped_ && Length(velocity) < moveSpeed_) Move(Unit(velocity) == Vec() ? Vec(0, -1) : velocity);
  }

  Ref<Body> body_ = object.Add<Body>();
  float moveSpeed_ = FromScene("moveSpeed", 10);
  size_t hits_ = 0;
  bool isStopped_ = true;
};
COMPONENT(BounceBall);

class Brick : public Component {
 public:
  Callback<Node, Color> onBroken;

  void SetRemainCount(int count) {
    remainCount_ = count;
    number_->SetNumber(count);
    color_ = brickColors[std::clamp(count, 1, int(std::size(brickColors))) - 1];
    stone_.SetColor(color_);
  }

 private:
  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() != "Player" || !object.IsShown()) return;
    if (remainCount_ > 1) {
      SetRemainCount(remainCount_ - 1);
      stone_.ScaleTo(1, 0.15s).From(0.88f);
    } else {
      object.Hide();
      onBroken(object, color_);
    }
  }

  Node stone_ = Child("Stone");
  Ref<Text> number_ = Child("Number");
  Color color_;
  int remainCount_ = 0;
};
COMPONENT(Brick);

struct HitBrickCtrl : BaseController {
  Node ball_ = Child("Ball0"), brick_ = Child("Brick"), brickRoot_ = Child("BrickRoot");
  Ref<Text> ballNumText_ = Child("BallNum");
  Ref<Line> line_ = Child("Line"), reflectLine_ = Child("reflectLine");
  Ref<Particles> shards_ = Child("Shards");
  Ref<Puppet> dragon_ = Child("Dragon");
  int ballNum_ = FromScene("ballNum", 4);
  std::vector<std::string> rows_ = FromScene("rows");  // a digit for each brick: the number of hits that it takes

  std::vector<Ref<BounceBall>> balls_;
  Vec shootPos_{ball_.Position().x, floorLine};
  std::optional<Vec> moveDir_;  // the shot's direction; empty if the player doesn't pull far enough, or not downwards
  Event<Vec> shot_;
  Lasting guide_;
  int bricksLeft_ = 0, landedNum_ = 0, backNum_ = 0;
  bool isTouchDown_ = false, isAiming_ = false, hasMoved_ = false;
  bool mustSwipe_ = false;  // the finger went down during a turn, so it has to move before it aims

  Sequence Play() override {
    IgnoreCollisions("Mirror", "Mirror");
    LayBricks();
    guide_ = ShowDragGuide(object, shootPos_ - Vec(0, 0.6), shootPos_ - Vec(0.8, 2.4));
    EnableTouchInput();
    for (;; ballNum_++) {
      LineUpBalls();
      Run(ShootBalls(co_await shot_.Next()));
      co_await Until([this] { return backNum_ == ballNum_; });
      PlaySound("window_up");
      if (bricksLeft_ == 0) break;
    }
    ShowBallNum();
    ballNumText_.Child("Pull").Hide();
    co_await FinishAfter(RealTime{0.2s});
  }

  void LayBricks() {
    for (size_t row = 0; row < rows_.size(); row++)
      for (size_t column = 0; column < rows_[row].size(); column++) {
        if (!std::isdigit(rows_[row][column])) continue;
        Ref<Brick> brick = brickRoot_.CreateCopy(brick_).Add<Brick>();
        brick.SetPosition(brick_.Position() + Vec(column * brickPitch.x, row * brickPitch.y));
        brick->SetRemainCount(rows_[row][column] - '0');
        brick->onBroken = {this, &HitBrickCtrl::HitBrick};
        bricksLeft_++;
      }
    brick_.Destroy();
  }

  void LineUpBalls() {
    while (std::ssize(balls_) < ballNum_) {
      Node ball = balls_.empty() ? ball_ : object.CreateCopy(ball_);
      ball.SetName("Ball" + std::to_string(balls_.size()));
      ball.SetPosition(shootPos_);
      balls_.emplace_back(ball.Add<BounceBall>())->onHitGround = {this, [this](Node ball) { Run(HitGround(ball)); }};
    }
    ShowBallNum();
    landedNum_ = backNum_ = 0;
    hasMoved_ = false;
  }

  void ShowBallNum() {
    ballNumText_.Show();
    ballNumText_.SetPosition(shootPos_ + labelOffset);
    ballNumText_->SetNumber(ballNum_);
  }

  // ---- Aiming

  void HandleFingerDown(const Finger& finger) override {
    isTouchDown_ = finger.isAlone;
    mustSwipe_ = hasMoved_;
  }

  bool KeepsFinger() const override { return isAiming_; }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!isTouchDown_ || hasMoved_ || !finger.isAlone) return;  // no aiming during a turn, or with two fingers
    isAiming_ = finger.isSwiping;
    if (mustSwipe_ && !finger.isSwiping) return;  // a finger that has rested since the last turn doesn't aim
    ForgetAim();
    const Vec pull = shootPos_ - finger.WorldPoint();
    if (pull.y <= 0 || Length(pull) <= shortestPull) return;
    moveDir_ = pull;
    guide_.Stop();
    DrawLines(pull);
  }

  void HandleFingerUp(const Finger& finger) override {
    if (finger.isLifted) HandleFingerUpdate(finger);  // takes the end of a flick into account
    const std::optional<Vec> dir = finger.isLifted && finger.isAlone ? moveDir_ : std::nullopt;
    isTouchDown_ = isAiming_ = false;
    ForgetAim();
    if (dir) shot_.Tell(*dir);
  }

  void ForgetAim() {
    moveDir_.reset();
    line_->SetWorldPoints({});
    reflectLine_->SetWorldPoints({});
  }

  void DrawLines(Vec dir) {
    const std::optional<Hit> hit = Cast(shootPos_, dir);
    if (!hit) return;
    line_->SetWorldPoints({shootPos_, hit->point + hit->normal * 0.15f});
    if (hit->collider.Tag() != "Wall") return;
    const Vec there = Unit(hit->point - shootPos_), back = there - hit->normal * (2 * Dot(there, hit->normal));
    if (std::optional<Hit> next = Cast(hit->point + hit->normal * 0.3f + back * BallRadius(), back))
      reflectLine_->SetWorldPoints({hit->point, next->point});
  }

  // The first collider that a ball would hit. Leaves out a wall that the ball touches already.
  std::optional<Hit> Cast(Vec from, Vec dir) const {
    for (const Hit& hit : HitsOnWay(from, Unit(dir) * sight, BallRadius()))
      if (hit.collider.ObjectLayer() != "Mirror" && hit.distance > 0) return hit;
    return {};
  }

  float BallRadius() const { return ball_.Get<Collider>()->Shape().radius; }

  // ---- A turn

  Sequence ShootBalls(Vec dir) {
    hasMoved_ = true;
    ballNumText_.Hide();
    for (Ref<BounceBall> ball : std::vector(balls_)) {
      ball->Move(dir);
      co_await shootInterval;
    }
  }

  void HitBrick(Node brick, Color color) {
    shards_.SetPosition(brick.Position());
    shards_->SetColor(color);
    shards_->Play();
    dragon_->Play(--bricksLeft_ > 0 ? "stirs" : "wakes");
    if (bricksLeft_ > 0) return;
    for (Ref<BounceBall> ball : balls_) ball->ComeDown();  // no brick is left to hit
  }

  // Parks a ball that has landed. The first one sets the start of the next volley, and the others slide there.
  Sequence HitGround(Node ball) {
    ball.SetPosition({.y = floorLine});
    if (landedNum_++ == 0) shootPos_ = ball.Position();
    else co_await ball.MoveTo(shootPos_, slideTime);
    backNum_++;
  }
};
COMPONENT(HitBrickCtrl);

}  // namespace
