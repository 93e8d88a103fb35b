// The player washes a dirty, shaggy alpaca with six tools from a tray, each in its turn.
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/held_clip.h"

namespace {

namespace Clip {
constexpr auto walkingIn = "1yangtuoruchang/1yangtuo_ruchang";
constexpr auto standing = "3timao/5timaoqi_tiwanzamao";
constexpr auto squeezingGel = "4jipaopao/2muyulu_jipaopao";
constexpr auto foamy = "5chongxigchuigan/2chongxi_dapaomoyang";
constexpr auto showering = "5chongxigchuigan/2chongxi_shuilongtouchongxi";
constexpr auto drying = "5chongxigchuigan/6chuigan_chuifengjichuigan";
}  // namespace Clip

struct AlpacaBathController : BaseController {
  Ref<Puppet> alpaca_ = Child("Alpaca");
  Ref<HeldClip> hold_ = Child("Alpaca");
  Node dirt_ = Child("Dirt"), tufts_ = Child("Tufts"), gelFoam_ = Child("GelFoam");
  Ref<RubbedLayer> foam_ = Child("Foam");
  Ref<Marks> marks_ = Child("Marks");

  Node tray_ = Child("Tray");
  Ref<Tool> cleanBrush_ = Child("CleanBrush"), shaver_ = Child("Shaver"), showerGel_ = Child("ShowerGel");
  Ref<Tool> hairBrush_ = Child("HairBrush"), showerHead_ = Child("ShowerHead"), hairDryer_ = Child("HairDryer");
  Ref<Particles> cutHair_ = Child("CutHair");
  Sequence drying_;

  Sequence Play() override {
    co_await WalkIn();
    co_await BrushOffDirt();
    co_await Shave();
    co_await SqueezeGel();
    co_await SpreadFoam();
    co_await Shower();
    co_await BringDryer();
    co_await FinishAfter(Dry());
  }

  Sequence WalkIn() {
    tray_.SetLocalPosition({15, 0});
    Lasting steps = PlaySound("walking_walking", Looping);
    co_await alpaca_->Play(Clip::walkingIn);
    steps.Stop();
    PlaySound("sheep");
    dirt_.Show();
    tufts_.Show();
    alpaca_->Play(Clip::standing);
    co_await tray_.LocalMoveTo({0, 0}, 0.3s);
  }

  Sequence BrushOffDirt() {
    co_await cleanBrush_->TouchAll(dirt_, {this, &AlpacaBathController::FallOff});
    co_await FinishTool(cleanBrush_);
  }

  Sequence FallOff(Node spot) {
    PlaySound("roll_paper");
    spot.LocalMoveTo({.y = -3}, 0.5s);
    co_await spot.FadeTo(0, 0.5s);
    spot.Hide();
  }

  Sequence Shave() {
    constexpr float reach = 1.5;  // smallest width and height of a tuft's touch area
    co_await shaver_->TouchAll(tufts_, {this, &AlpacaBathController::CutOff}, reach);
    cutHair_->Stop();
    co_await FinishTool(shaver_);
  }

  Sequence CutOff(Node tuft) {
    cutHair_->Play();
    co_await tuft.FadeTo(0, 0.5s);
    tuft.Hide();
  }

  Sequence SqueezeGel() {
    co_await showerGel_->BringTo({1.27, 1.21}, {.within = Rect{-3.5, -3, 7, 6}, .slide = 0.3s});
    PlaySound("foam");
    showerGel_.Hide();  // the clip shows its own bottle
    co_await alpaca_->Play(Clip::squeezingGel);
    showerGel_.Show();
    gelFoam_.Show();
    alpaca_->Play(Clip::standing);
    co_await FinishTool(showerGel_);
  }

  Sequence SpreadFoam() {
    foam_.Show();
    co_await foam_->RubbedIn(0.99, {.with = hairBrush_, .after = 0.3s, .sound = "spread_foam", .leastProgress = 0.001});
    alpaca_->Play(Clip::foamy, Looping);
    foam_.Hide();
    gelFoam_.Hide();
    co_await FinishTool(hairBrush_);
    hairBrush_->DismissTouchInput();  // unlike the other tools, the hair brush can't be picked up again
  }

  Sequence Shower() {
    co_await showerHead_->BringTo({-1.2, 6.97}, {.within = Rect{-4.5, -6, 9, 13}, .slide = 0.3s});
    showerHead_.Hide();
    PlaySound("shower");
    co_await alpaca_->Play(Clip::showering);
    Praise();
  }

  Sequence BringDryer() {
    co_await hairDryer_->BringTo({3.21, -0.4}, {.within = Rect{-4, -4, 8, 8}, .slide = 0.3s});
    hairDryer_.Hide();
    PendingAnswer<bool> pulled;
    drying_ = hold_->Play(Clip::drying, {.guide = ShowFingerGuideView(GuideStep::AlpacaHairFingerGuide),
                                         .sound = "dryer",
                                         .fades = false,
                                         .runsWhileHeld = false,
                                         .onPull = {this, [&] { pulled.Give(true); }}});
    co_await pulled.Ask();
  }

  Sequence Dry() {
    co_await drying_;
    Praise();
    co_await 0.5s;
  }

  Sequence FinishTool(Ref<Tool> tool) {
    Praise();
    co_await tool->PutBack();
  }

  void Praise() {
    PlaySound("sheep");
    marks_->PlayRightAnimation();
  }
};
COMPONENT(AlpacaBathController);

}  // namespace
