// Balloons for a party are pumped up until they fly. The player may pop them; at the end the rest pop by themselves,
// and the poodle gets one of its own.
#include "engine/body.h"
#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/carry/pump_lever.h"
#include "levels/toolkit/guide/guides.h"

namespace {

constexpr float growth = 0.081f * 0.5f;  // for each unit of a stroke
constexpr float haste = 0.3f;            // by so much more with each balloon that flies: the party is about to begin
constexpr float limp = 0.53, full = 0.8;
constexpr float deepStroke = 1;  // the air is seen in the hose, and the hand has shown enough

struct PumpBallonController : BaseController {
  Node leftBoxObj_ = Child("LeftBox"), rightBoxObj_ = Child("RightBox"), pumpAirObj_ = Child("Air");
  Node ballonParentTrans_ = Child("Balloons"), ballonPrefabObj_ = Child("ballon");
  Node needle_ = Child("Needle"), waiting_ = Child("Waiting");
  Ref<PumpBallonDragScript> lever_ = Child("Lever");
  Ref<BezierCurveTest> hose_ = Child("Hose");
  Ref<Puppet> poodle_ = Child("Poodle");
  std::vector<std::string> ballonSprites_ = FromScene("ballonSprites");

  Node currentBallonObj_;  // on the pump, and not yet full
  std::vector<Node> ballonObjList_;
  size_t ballonBoomCount_ = 0;
  float size_ = limp;  // of that one, or soon
  Sequence puffing_;
  Lasting slideGuide_;

  Sequence Play() override {
    const Rect view = MainCamera()->View();
    leftBoxObj_.SetPosition({view.x, view.Centre().y});
    rightBoxObj_.SetPosition({view.x + view.width, view.Centre().y});
    StartPump();
    for (const std::string& sprite : ballonSprites_) LayOut(sprite);
    for (const std::string& sprite : ballonSprites_) {
      if (!ballonObjList_.empty()) co_await 1.5s;
      CreateBallon(sprite);
      co_await Until([this] { return !currentBallonObj_; });
    }
    Run(BallonAutoBoom());
    co_await Until([this] { return ballonBoomCount_ == ballonSprites_.size(); });
    co_await FinishAfter(2s);
  }

  void StartPump() {
    lever_->Init();
    lever_->SetLever(lever_);
    lever_->springsUp = true;
    lever_->moveDownCallback = {this, &PumpBallonController::PushDown};
    lever_->TapBallonCallback({this, [this](Node ballon) {
                                 PlaySound("bubble_pop");
                                 Boom(ballon);
                               }});
    const Vec top = lever_.Position();
    slideGuide_ = ShowDragGuide(object, top, top - Vec(0, 2.2), 1s);
  }

  // So the player sees how many are to come.
  void LayOut(const std::string& sprite) {
    const auto before = float(waiting_.Children().size());
    Node skin = waiting_.Create(sprite);
    skin.SetSprite("PumpBallon/" + sprite);
    skin.SetLocalPosition({0.62f * before, 0});
    skin.SetScale(0.2);
  }

  void CreateBallon(const std::string& sprite) {
    currentBallonObj_ = ballonObjList_.emplace_back(ballonParentTrans_.CreateCopy(ballonPrefabObj_));
    currentBallonObj_.SetSprite("PumpBallon/" + sprite);
    currentBallonObj_.Get<Collider>()->SetEnabled(false);
    currentBallonObj_.Show();
    waiting_.Child(sprite).Hide();
    size_ = limp;
    TurnNeedle(limp);
  }

  void PushDown() {
    if (!currentBallonObj_ || size_ > full) return;
    PlaySound("tire_pump");
    const float flying = float(ballonObjList_.size() - 1);
    size_ += lever_->LastPush() * growth * (1 + haste * flying);
    TurnNeedle(size_);
    currentBallonObj_.ScaleTo(size_, 0.5s);
    if (size_ > full) Run(LetFly());
    if (lever_->StrokeDepth() < deepStroke) return;
    slideGuide_.Stop();
    if (!puffing_.IsRunning()) puffing_ = hose_->Blow(pumpAirObj_);
  }

  void TurnNeedle(float size) {
    constexpr float atEnds = 70;
    const float share = std::min((size - limp) / (full - limp), 1.f);
    needle_.LocalRotateTo({.z = atEnds * (1 - 2 * share)}, 0.5s);
  }

  Sequence LetFly() {
    co_await 0.5s;
    PlaySound("bubble_skyup");
    BallonFlyAnimation(std::exchange(currentBallonObj_, {}));
  }

  static void BallonFlyAnimation(Node ballon) {
    ballon.SetLayer(Layer::Mid);
    ballon.Get<Collider>()->SetEnabled(true);
    ballon.Get<Body>()->SetGravityScale(-0.1);
    ballon.Get<Body>()->Wake();
  }

  Sequence BallonAutoBoom() {
    co_await 2.5s;  // so long the last one rises to the others
    for (Node ballon : ballonObjList_) {
      if (!IsFloating(ballon)) continue;
      co_await 0.5s;
      if (IsFloating(ballon)) Boom(ballon);  // a finger may have been quicker
    }
  }

  static bool IsFloating(Node ballon) { return ballon.Get<Collider>()->IsEnabled(); }

  void Boom(Node ballon) {
    ballon.Get<Collider>()->SetEnabled(false);
    Run(BallonBoomAnimation(ballon));
    poodle_->Play(++ballonBoomCount_ == ballonSprites_.size() ? "flies" : "jumps");
  }

  Sequence BallonBoomAnimation(Node ballon) {
    Ref<Particles> confetti = ballon.Child("Confetti").Get<Particles>();
    confetti.SetParent(object);  // it mustn't shrink with the skin
    confetti->Play();
    const float size = ballon.Scale().x;
    co_await ballon.ScaleTo(size * 1.1f, 0.03s);
    co_await ballon.ScaleTo(size * 0.01f, 0.03s);
    ballon.Hide();
  }
};
COMPONENT(PumpBallonController);

}  // namespace
