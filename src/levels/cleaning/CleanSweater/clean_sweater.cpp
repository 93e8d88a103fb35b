// A cat lies on a sweater. The player lifts it onto the rug, and rolls its hairs off the wool.
// Then the cat comes back.
#include "levels/cleaning/sticky_sheet.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/stirring.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr Vec placeOnRug{-1.34, -6.18};
constexpr float leap = 1.2;      // higher than it lands
constexpr float aboveRug = 0.2;  // so much more of it counts

struct CleanSweater : BaseController {
  Ref<Tool> cat_ = Child("Cat"), roller_ = Child("CleanObj");
  Ref<RubbedLayer> dirt_ = Child("Dirt");
  Ref<StickySheet> sheet_ = Child("Roll");
  Node rug_ = Child("Ditan");
  Lasting guide_;
  bool hasCaughtHair_ = false;

  Sequence Play() override {
    co_await 0.6s;
    co_await LiftTheCat();
    Run(SettleTheCat());
    roller_->touchDownCallback = {this, [this] { guide_.Stop(); }};
    Run(TurnTheSheet());
    co_await dirt_->RubbedOff(
        0, {.with = roller_, .everyFrame = true, .onProgress = {this, [this] { hasCaughtHair_ = true; }}});
    co_await FinishAfter(ComeBack());
  }

  // Wool is warm, and now it is clean. First the player sees what is knitted into it.
  Sequence ComeBack() {
    Run(roller_->PutAway());
    co_await 1.3s;
    PlaySound("cat_1", 1, true);
    co_await cat_.ScaleTo({.x = 1.06, .y = 0.9}, 0.15s);
    cat_.ScaleTo(1, 0.2s);
    cat_.SetLayer(Layer::Top);
    const Vec from = cat_.LocalPosition();
    co_await cat_.LocalMoveTo(cat_->rest, 0.55s).StraightThrough({{(from.x + cat_->rest.x) / 2, cat_->rest.y + leap}});
    PlaySound("put_down");
    cat_.ScaleTo({.x = 1.08, .y = 0.88}, 0.12s, Ease::OutQuad).ThereAndBack();
    co_await 0.7s;
  }

  Sequence LiftTheCat() {
    guide_ = ShowDragGuide(object, cat_.Position(), rug_.Position());
    roller_->touchDownCallback = {this, [this] { PlaySound("cat_2"), SayNo(cat_); }};
    cat_->touchDownCallback = {this, [this] { guide_.Stop(), cat_.StopMoving(); }};
    Rect rug = rug_.Bounds();
    rug.height += aboveRug;
    Lasting turn = cat_->Turn();
    for (;;) {
      bool isLetGo = co_await cat_->Used();
      if (!isLetGo) continue;
      if (rug.Contains(cat_.Position())) co_return;
      cat_.MoveTo(cat_->rest, 0.2s);
    }
  }

  Sequence SettleTheCat() {
    PlaySound("cat_1");
    cat_.SetLayer(Layer::Default);  // below the roller
    co_await cat_.MoveTo(placeOnRug, 0.2s);
    if (!roller_->IsHeld()) guide_ = ShowFingerGuideView();
  }

  // Only going up or down turns it.
  Sequence TurnTheSheet() {
    for (;;) {
      Vec way = co_await roller_->Moved();
      if (way.y == 0) continue;
      sheet_->Scroll(way.y / 3);
      if (!std::exchange(hasCaughtHair_, false)) continue;
      PlaySound("sweater_sticky");
      sheet_->StickHair();
    }
  }
};
COMPONENT(CleanSweater);

}  // namespace
