// A cat lies on a sweater. The player carries it to the rug, and removes its hair from the wool with a lint roller.
#include "levels/cleaning/sticky_sheet.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr Vec placeOnRug{-1.34, -6.18};
constexpr float aboveRug = 0.2;  // the cat may be dropped this far above the rug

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
    co_await FinishAfter(roller_->PutBack());
  }

  Sequence LiftTheCat() {
    guide_ = ShowDragGuide(object, cat_.Position(), rug_.Position());
    cat_->touchDownCallback = {this, [this] { guide_.Stop(), cat_.StopTweens(); }};
    Rect rug = rug_.Bounds();
    rug.height += aboveRug;
    Lasting current = cat_->MakeCurrent(),
            reminder = Remind([this] { return NextMove{cat_, rug_.Position() - cat_.Position()}; });
    for (;;) {
      bool isLetGo = co_await cat_->MovedOrDropped();
      if (!isLetGo) continue;
      if (cat_->FindWhereLetGo(cat_, [&] { return rug.Contains(cat_.Position()); })) co_return;
      cat_.MoveTo(cat_->rest, 0.2s);
    }
  }

  Sequence SettleTheCat() {
    PlaySound("cat_1");
    cat_.SetLayer(Layer::Default);  // behind the roller
    co_await cat_.MoveTo(placeOnRug, 0.2s);
    if (!roller_->IsHeld()) guide_ = ShowFingerGuideView();
  }

  // The sheet only turns when the roller moves up or down.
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
