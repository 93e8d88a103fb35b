// A dirty, shaggy alpaca trots in. Six tools lie on the tray, and each has its turn.
#include "levels/toolkit/carry/tool.h"

namespace Clip {
constexpr auto AlpacaIn = "1yangtuoruchang/1yangtuo_ruchang";
constexpr auto AlpacaCutHairIdle = "3timao/5timaoqi_tiwanzamao";
constexpr auto JiPaoPao = "4jipaopao/2muyulu_jipaopao";
constexpr auto AlpacaWetIdle = "5chongxigchuigan/2chongxi_dapaomoyang";
constexpr auto Showering = "5chongxigchuigan/2chongxi_shuilongtouchongxi";
constexpr auto Drying = "5chongxigchuigan/6chuigan_chuifengjichuigan";
}  // namespace Clip

struct AlpacaBathController : BaseController {
  Ref<Puppet> alpacaSpine_ = Child("Alpaca");
  Node zangPanel_ = Child("Dirt"), zaMaoPanel_ = Child("Tufts"), gelPaoMo_ = Child("GelFoam");
  Ref<CoverageLayer> alpacaPaoMo_ = Child("Foam");
  Ref<Marks> marks_ = Child("Marks");

  Node toolPanel_ = Child("Tray");
  Ref<Tool> cleanBrush_ = Child("CleanBrush"), shaver_ = Child("Shaver"), showerGel_ = Child("ShowerGel");
  Ref<Tool> hairBrush_ = Child("HairBrush"), showerHead_ = Child("ShowerHead"), hairDryer_ = Child("HairDryer");
  Ref<Particles> cutHair_ = Child("CutHair");

  // Where these three slide to when they are near enough
  static constexpr Vec ShowerGelTargetPosition{1.27, 1.21};
  static constexpr Vec ShowerHeadTargetPosition{-1.2, 6.97};
  static constexpr Vec HairDryerTargetPosition{3.21, -0.4};

  Sequence Play() override {
    co_await WalkIn();
    co_await RemoveDirty();
    co_await Shaving();
    co_await DaPaoPao();  // squeeze out the gel
    co_await TuPaoPao();  // spread the foam
    co_await Shower();
    co_await Drying();
    co_await FinishAfter(0.5s);
  }

  Sequence WalkIn() {
    toolPanel_.SetLocalPosition({15, 0});
    Lasting steps = PlaySound("walking_walking", Looping);
    co_await alpacaSpine_->Play(Clip::AlpacaIn);
    steps.Stop();
    PlaySound("sheep");
    zangPanel_.Show();
    zaMaoPanel_.Show();
    alpacaSpine_->Play(Clip::AlpacaCutHairIdle);
    co_await toolPanel_.LocalMoveTo({0, 0}, 0.3s);
  }

  Sequence RemoveDirty() {
    while (Node spot = co_await cleanBrush_->Touches(zangPanel_)) Run(FallOff(spot));
    co_await FinishTool(cleanBrush_);
  }

  Sequence FallOff(Node spot) {
    PlaySound("roll_paper");
    spot.LocalMoveTo({.y = -3}, 0.5s);
    co_await spot.FadeTo(0, 0.5s);
    spot.Hide();
  }

  Sequence Shaving() {
    while (Node tuft = co_await shaver_->Touches(zaMaoPanel_)) Run(CutOff(tuft));
    cutHair_->Stop();
    co_await FinishTool(shaver_);
  }

  Sequence CutOff(Node tuft) {
    cutHair_->Play();
    co_await tuft.FadeTo(0, 0.5s);
    tuft.Hide();
  }

  Sequence DaPaoPao() {
    co_await showerGel_->BringTo({-3.5, -3, 7, 6}, ShowerGelTargetPosition);
    PlaySound("foam");
    showerGel_.Hide();  // the clip has a bottle of its own
    co_await alpacaSpine_->Play(Clip::JiPaoPao);
    showerGel_.Show();
    gelPaoMo_.Show();
    alpacaSpine_->Play(Clip::AlpacaCutHairIdle);
    co_await FinishTool(showerGel_);
  }

  Sequence TuPaoPao() {
    alpacaPaoMo_.Show();
    alpacaPaoMo_->PaintIn(0.3s);
    co_await hairBrush_->Covers(alpacaPaoMo_, 0.99, "spread_foam");
    alpacaSpine_->Play(Clip::AlpacaWetIdle, Looping);
    alpacaPaoMo_.Hide();
    gelPaoMo_.Hide();
    co_await FinishTool(hairBrush_);
    hairBrush_->DismissTouchInput();  // of all tools only this one can't be taken again
  }

  Sequence Shower() {
    co_await showerHead_->BringTo({-4.5, 3, 9, 4}, ShowerHeadTargetPosition);
    showerHead_.Hide();
    PlaySound("shower");
    co_await alpacaSpine_->Play(Clip::Showering);
    Praise();
  }

  // The dryer blows as soon as the player pulls down.
  Sequence Drying() {
    co_await hairDryer_->BringTo({-4, -4, 8, 8}, HairDryerTargetPosition);
    hairDryer_.Hide();
    Awaitable drying = alpacaSpine_->Play(Clip::Drying);
    alpacaSpine_->SetSpeed(0);
    Lasting guide = ShowFingerGuideView(GuideStep::AlpacaHairFingerGuide);
    co_await PulledDown();
    guide.Stop();
    alpacaSpine_->SetSpeed(1);
    Lasting blowing = PlaySound("dryer", Looping);
    co_await drying;
    blowing.Stop();
    Praise();
  }

  Sequence FinishTool(Ref<Tool> tool) {
    Praise();
    co_await tool->PutAway();
  }

  void Praise() {
    PlaySound("sheep");
    marks_->PlayRightAnimation();
  }
};
COMPONENT(AlpacaBathController);
