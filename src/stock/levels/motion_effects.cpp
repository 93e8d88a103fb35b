// Components that animate decorations. They start by themselves.
#include "engine/body.h"
#include "engine/line.h"
#include "engine/random.h"
#include "game/level.h"

namespace {

// Sprays copies of one of its children for a while, once the node has sunk below startMoveY.
struct ParObjCloneScript : Component {
  std::string piece_ = FromScene("piece", "Piece");  // name of the child
  float emissionPeriod_ = FromScene("emissionPeriod", 3), emissionInterval_ = FromScene("emissionInterval", 0.15);
  float forceDirectionMinX_ = FromScene("forceDirectionMinX", 0);
  float forceDirectionMaxX_ = FromScene("forceDirectionMaxX", 0);
  float forceDirectionMinY_ = FromScene("forceDirectionMinY", 0);
  float forceDirectionMaxY_ = FromScene("forceDirectionMaxY", 0);
  float forceAmountMin_ = FromScene("forceAmountMin", 10), forceAmountMax_ = FromScene("forceAmountMax", 10);
  float torqueAmount_ = FromScene("torqueAmount", 0), gravityScale_ = FromScene("gravityScale", 0.4);
  float startMoveY_ = FromScene("startMoveY", 8.5);

  void BeforeFirstFrame() override { Run(Spray()); }

  Sequence Spray() {
    co_await Until([this] { return object.Position().y < startMoveY_; });
    for (float totalTime = 0; totalTime < emissionPeriod_ - 0.001f; totalTime += emissionInterval_) {
      Emit();
      co_await Seconds(emissionInterval_);
    }
  }

  void Emit() {
    Node copy = object.CreateCopy(object.Child(piece_));
    copy.SetPosition(object.Position());
    copy.Show();
    Vec way(Random::Float(forceDirectionMinX_, forceDirectionMaxX_),
            Random::Float(forceDirectionMinY_, forceDirectionMaxY_));
    Ref<Body> body = copy.Add<Body>();
    body->SetGravityScale(gravityScale_);
    body->AddImpulse(way * Random::Float(forceAmountMin_, forceAmountMax_));
    body->AddTorque(torqueAmount_);
  }
};
COMPONENT(ParObjCloneScript);

// Disables the node's gravity until it has sunk below startMoveY. Then pushes the node, and lets it fall.
struct InitialParameter : Component {
  Vec forceDirection_ = FromScene("forceDirection", Vec());
  float forceAmount_ = FromScene("forceAmount", 10), torqueAmount_ = FromScene("torqueAmount", 0);
  float gravityScale_ = FromScene("gravityScale", 0.4), startMoveY_ = FromScene("startMoveY", 8.5);
  Ref<Body> body_ = object.Add<Body>();

  void BeforeFirstFrame() override {
    body_->SetGravityScale(0);
    Run(Fall());
  }

  Sequence Fall() {
    co_await Until([this] { return object.Position().y < startMoveY_; });
    body_->SetGravityScale(gravityScale_);
    body_->AddForce(forceDirection_ * forceAmount_);
    body_->AddTorque(torqueAmount_);
  }
};
COMPONENT(InitialParameter);

// After a delay, plays the particle effects of its children, and rotates once.
struct RotatePar : Component {
  Seconds delayTime_ = FromScene("delayTime", 1s), rotateTime_ = FromScene("rotateTime", 0.5s);
  float rotateValue_ = FromScene("rotateValue", 360);  // clockwise, in degrees

  void BeforeFirstFrame() override { Run(Turn()); }
  Sequence Turn() {
    co_await delayTime_;
    for (Ref<Particles> effect : object.All<Particles>()) effect->Play();
    object.LocalRotateTo({.z = -rotateValue_}, rotateTime_).Relative().FullTurn();
  }
};
COMPONENT(RotatePar);

// Draws a dashed line between the start positions of two nodes.
struct DashedLineRenderer : Component {
  std::string startPoint_ = FromScene("startPoint", ""), endPoint_ = FromScene("endPoint", "");
  Color lineColor_ = FromScene("lineColor", Color());
  float dashLength_ = FromScene("dashLength", 0.1), gapLength_ = FromScene("gapLength", 0.1);

  void BeforeFirstFrame() override {
    Node start = Scene().Child(startPoint_), end = Scene().Child(endPoint_);
    if (!start || !end) return;
    Ref<Line> line = object.Add<Line>();
    line->SetWorldPoints({start.Position(), end.Position()});
    line->SetWidth(0.1);
    line->SetColor(lineColor_);
    line->SetDashes(
        {.every = dashLength_ + gapLength_, .speed = 0, .fraction = dashLength_ / (dashLength_ + gapLength_)});
    line.SetOrder(12);
  }
};
COMPONENT(DashedLineRenderer);

}  // namespace
