// Small things that scenes put on their decorations. They run by themselves.
#include "engine/body.h"
#include "engine/line.h"
#include "engine/random.h"
#include "game/level.h"

// Sprays copies of a thing for a while, once its own has come down below a height.
struct ParObjCloneScript : Component {
  std::string obj_prefab = FromScene("obj_prefab", "Piece");  // which of its parts
  float emissionPeriod = FromScene("emissionPeriod", 3), emissionInterval = FromScene("emissionInterval", 0.15);
  float forceDirectionMinX = FromScene("forceDirectionMinX", 0);
  float forceDirectionMaxX = FromScene("forceDirectionMaxX", 0);
  float forceDirectionMinY = FromScene("forceDirectionMinY", 0);
  float forceDirectionMaxY = FromScene("forceDirectionMaxY", 0);
  float forceAmountMin = FromScene("forceAmountMin", 10), forceAmountMax = FromScene("forceAmountMax", 10);
  float torqueAmount = FromScene("torqueAmount", 0), gravityScale = FromScene("gravityScale", 0.4);
  float startMoveY = FromScene("startMoveY", 8.5);

  void BeforeFirstFrame() override { Run(Spray()); }

  Sequence Spray() {
    co_await Until([this] { return object.Position().y < startMoveY; });
    for (float totalTime = 0; totalTime < emissionPeriod - 0.001f; totalTime += emissionInterval) {
      Emit();
      co_await Seconds(emissionInterval);
    }
  }

  void Emit() {
    Node copy = object.CreateCopy(object.Child(obj_prefab));
    copy.SetPosition(object.Position());
    copy.Show();
    Vec way(Random::Real(forceDirectionMinX, forceDirectionMaxX), Random::Real(forceDirectionMinY, forceDirectionMaxY));
    Ref<Body> body = copy.Add<Body>();
    body->SetGravityScale(gravityScale);
    body->AddImpulse(way * Random::Real(forceAmountMin, forceAmountMax));
    body->AddTorque(torqueAmount);
  }
};
COMPONENT(ParObjCloneScript);

// Floats until it has come down below a height. Then it gets a push, and falls.
struct InitialParameter : Component {
  Vec forceDirection = FromScene("forceDirection", Vec());
  float forceAmount = FromScene("forceAmount", 10), torqueAmount = FromScene("torqueAmount", 0);
  float gravityScale = FromScene("gravityScale", 0.4), startMoveY = FromScene("startMoveY", 8.5);
  Ref<Body> rb = object.Add<Body>();

  void BeforeFirstFrame() override {
    rb->SetGravityScale(0);
    Run(Fall());
  }

  Sequence Fall() {
    co_await Until([this] { return object.Position().y < startMoveY; });
    rb->SetGravityScale(gravityScale);
    rb->AddForce(forceDirection * forceAmount);
    rb->AddTorque(torqueAmount);
  }
};
COMPONENT(InitialParameter);

// Plays the effects below it after a while, and turns around once.
struct RotatePar : Component {
  Seconds delayTime = FromScene("delayTime", 1s), rotateTime = FromScene("rotateTime", 0.5s);
  float rotateValue = FromScene("rotateValue", 360);  // clockwise, in degrees

  void BeforeFirstFrame() override { Run(Turn()); }
  Sequence Turn() {
    co_await delayTime;
    for (Ref<Particles> effect : object.All<Particles>()) effect->Play();
    object.LocalRotateTo({.z = -rotateValue}, rotateTime).Relative().FullTurn();
  }
};
COMPONENT(RotatePar);

// A dashed line from one thing to another, as they stand at first.
struct DashedLineRenderer : Component {
  std::string startPoint = FromScene("startPoint", ""), endPoint = FromScene("endPoint", "");
  Color lineColor = FromScene("lineColor", Color());
  float dashLength = FromScene("dashLength", 0.1), gapLength = FromScene("gapLength", 0.1);

  void BeforeFirstFrame() override {
    Node start = Scene().Child(startPoint), end = Scene().Child(endPoint);
    if (!start || !end) return;
    Ref<Line> line = object.Add<Line>();
    line->SetWorldPoints({start.Position(), end.Position()});
    line->SetWidth(0.1);
    line->SetColor(lineColor);
    line->SetDashes({.every = dashLength + gapLength, .speed = 0, .share = dashLength / (dashLength + gapLength)});
    line.SetOrder(12);
  }
};
COMPONENT(DashedLineRenderer);
