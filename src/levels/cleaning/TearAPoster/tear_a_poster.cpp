// The player clears a street wall: peels stickers off, tears posters down one after another, and paints over the
// graffiti behind them.
#include "levels/cleaning/wall_roller.h"
#include "levels/toolkit/peel/poster.h"
#include "ui/finger_guides.h"

namespace {

struct TearAPosterController : BaseController {
  Ref<FlipStickerDragScript> ads_ = Child("Ads");
  Ref<FlipAPosterDragScript> posters_ = Child("Posters");
  Ref<RubbedLayer> graffiti_ = Child("Graffiti");
  Ref<WallRoller> roller_ = Child("Roller");
  Ref<Particles> gleam_ = Child("Gleam");
  Node currentAPoster_;
  Awaitable guideTimer_;

  Sequence Play() override {
    StackThePaper();
    co_await PeelTheAds();
    co_await TearThePosters();
    co_await roller_->RollOver(graffiti_);
    gleam_->Play();
    co_await FinishAfter(roller_->GoOut());
  }

  // Sets the draw order: the first poster is in front of the others, and the stickers are in front of all posters.
  void StackThePaper() const {
    for (Ref<FlipAPosterScript> poster : posters_.All<FlipAPosterScript>())
      poster->Init(5 * (posters_.ChildCount() - poster.Index()));
    for (Ref<FlipStickerScript> ad : ads_.All<FlipStickerScript>()) ad->Init(50 + 5 * ad.Index());
  }

  Sequence PeelTheAds() {
    Lasting guide = ShowFingerGuideView(GuideStep::WhiteRightUpFingerGuide);
    co_await ads_->PeeledOff();
  }

  Sequence TearThePosters() {
    posters_->touchDownCallback = {this, [this] { guideTimer_.Stop(); }};
    posters_->undoCallback = {this, &TearAPosterController::DelayShowTearAPGuide};
    for (Ref<FlipAPosterScript> poster : posters_.All<FlipAPosterScript>()) {
      currentAPoster_ = poster;
      posters_->SetCurrentAPosterScript(poster);
      if (poster.Index() == 0) ShowTearAPGuide();
      else DelayShowTearAPGuide();
      co_await posters_->TornOff();
    }
    posters_->Unload();
  }

  void ShowTearAPGuide() const {
    Vec onScreen = MainCamera()->ToScreen(currentAPoster_.Position());
    Vec place = CameraNamed("UICamera")->ToWorld({onScreen.x, onScreen.y, 5});
    ViewController::ShowView("FixFingerGuide");
    if (Ref<FixFingerGuide> guide = ViewController::GetView<FixFingerGuide>("FixFingerGuide"))
      guide->UpdateFixFingerGuide(GuideStep::WhiteLeftDownFingerGuide, place);
  }

  void DelayShowTearAPGuide() {
    guideTimer_ = After(3s, [this] { ShowTearAPGuide(); });
  }
};
COMPONENT(TearAPosterController);

}  // namespace
