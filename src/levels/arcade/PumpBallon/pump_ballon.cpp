// The player pumps up balloons until they fly, and may pop flying ones by a tap. In the end, all others pop, too.
#include "engine/body.h"
#include "levels/toolkit/carry/balloon_pump.h"
#include "levels/toolkit/guide/guides.h"

namespace {

constexpr float growth = 0.081f * 0.5f;  // added to the balloon's scale for each unit of a pump stroke
constexpr float strokeOfGuide = 2.4;     // length of a stroke in the guide; three such strokes fill a balloon

struct PumpBallonController : BaseController {
  Node ballonParentTrans_ = Child("Balloons"), ballonPrefabObj_ = Child("ballon");
  Ref<BalloonPump> pump_ = object.Add<BalloonPump>();
  Ref<Puppet> poodle_ = Child("Poodle");
  std::vector<std::string> ballonSprites_ = FromScene("ballonSprites");

  std::vector<Node> ballonObjList_;
  size_t ballonBoomCount_ = 0;
  Lasting slideGuide_;

  Sequence Play() override {
    StartPump();
    for (const std::string& sprite : ballonSprites_) {
      if (!ballonObjList_.empty()) co_await 1.5s;
      const Node ballon = CreateBallon(sprite);
      co_await pump_->BlowUp(ballon, growth);
      PlaySound("bubble_skyup");
      BallonFlyAnimation(ballon);
    }
    Run(BallonAutoBoom());
    co_await Until([this] { return ballonBoomCount_ == ballonSprites_.size(); });
    co_await FinishAfter(2s);
  }

  void StartPump() {
    pump_->Init();
    pump_->onPush = {this, [this] { slideGuide_.Stop(); }};
    pump_->lever->TapBallonCallback({this, [this](Node ballon) {
                                       PlaySound("bubble_pop");
                                       Boom(ballon);
                                     }});
    const Vec top = pump_->lever.Position();
    slideGuide_ = ShowDragGuide(object, top, top - Vec(0, strokeOfGuide), 1s);
  }

  Node CreateBallon(const std::string& sprite) {
    const Node ballon = ballonObjList_.emplace_back(ballonParentTrans_.CreateCopy(ballonPrefabObj_));
    ballon.SetSprite("PumpBallon/" + sprite);
    ballon.Get<Collider>()->SetEnabled(false);
    ballon.Show();
    return ballon;
  }

  static void BallonFlyAnimation(Node ballon) {
    ballon.SetLayer(Layer::Mid);
    ballon.Get<Collider>()->SetEnabled(true);
    ballon.Get<Body>()->SetGravityScale(-0.1);
    ballon.Get<Body>()->Wake();
  }

  Sequence BallonAutoBoom() {
    co_await 0.5s;
    for (Node ballon : ballonObjList_) {
      if (!IsFloating(ballon)) continue;
      co_await 0.5s;
      if (IsFloating(ballon)) Boom(ballon);  // the player may have popped it meanwhile
    }
  }

  static bool IsFloating(Node ballon) { return ballon.Get<Collider>()->IsEnabled(); }

  void Boom(Node ballon) {
    ballon.Get<Collider>()->SetEnabled(false);
    Run(BallonBoomAnimation(ballon));
    poodle_->Play("jumps");
    ballonBoomCount_++;
  }

  Sequence BallonBoomAnimation(Node ballon) {
    Ref<Particles> confetti = ballon.Child("Confetti").Get<Particles>();
    confetti.SetParent(object);  // as a child of the balloon, the confetti would shrink with it
    confetti->Play();
    const float size = ballon.Scale().x;
    co_await ballon.ScaleTo(size * 1.1f, 0.03s);
    co_await ballon.ScaleTo(size * 0.01f, 0.03s);
    ballon.Hide();
  }
};
COMPONENT(PumpBallonController);

}  // namespace
