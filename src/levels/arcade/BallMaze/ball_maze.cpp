// The globe of a gumball machine contains a maze. The player turns the maze with a circling finger, until all balls
// have dropped out.
#include "engine/body.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "levels/toolkit/touch/turning.h"

namespace {

constexpr Seconds fineStep = 0.005s;  // physics step; with a longer one, a fast maze wall could pass through a ball
constexpr float rotationThreshold = 0.01, eagerness = 5;

struct MazeBall : Component {
  bool isEnter_ = false;

  void WhenMet(Ref<Collider> met) override {
    if (met->IsTrigger() && !std::exchange(isEnter_, true)) Send("Item_Success");
  }
};
COMPONENT(MazeBall);

struct BallMazeCtrl : BaseController {
  Ref<Body> maze_ = Child("Maze");
  Node ballRoot_ = Child("BallRoot");
  Ref<Puppet> bubble_ = Child("Bubble");
  int curSuccessNum_ = 0;
  float targetAngle_ = maze_.Angles().z;
  Turning turning_;
  Lasting arrivals_ = Listen("Item_Success", {this, &BallMazeCtrl::BallEnter});

  Sequence Play() override {
    SetPhysicsStep(fineStep);
    EnableTouchInput();
    co_await Until([this] { return curSuccessNum_ >= ballRoot_.ChildCount(); });
    DismissTouchInput();
    co_await FinishAfter(RealTime{0.2s});
  }

  void HandleFingerDown(const Finger& finger) override { turning_ = {maze_, finger}; }

  void HandleFingerUpdate(const Finger& finger) override {
    if (finger.isSwiping) targetAngle_ = turning_.AngleFor(finger).value_or(targetAngle_);
  }

  void EveryPhysicsStep(Seconds step) override {
    const float angle = maze_.Angles().z, way = std::remainder(targetAngle_ - angle, 360.f);
    if (std::abs(way) > rotationThreshold) maze_->DragToAngle(angle + way * eagerness * step.count());
  }

  void BallEnter() {
    curSuccessNum_++;
    PlaySound("put_right");
    bubble_->Play("swells");
  }

  void WhenDestroyed() override { SetPhysicsStep(0.02s); }
};
COMPONENT(BallMazeCtrl);

}  // namespace
