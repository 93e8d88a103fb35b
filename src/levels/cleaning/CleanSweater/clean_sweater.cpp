// A cat lies on a sweater. The player lifts it onto the rug, and rolls its hairs off the wool.
#include "engine/random.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr Vec placeOnRug{-1.34, -6.18};
constexpr float aboveRug = 0.2;  // so much more of it counts
constexpr int mostHairs = 40;

// The sticky sheet, seen from the roller: a band of it shows, and it scrolls between two bounds.
constexpr float bandHeight = 0.94, bandMiddle = 1.17, lowest = 0.14, highest = 2.2;

struct CleanSweater : BaseController {
  Ref<Tool> cat_ = Child("Cat"), roller_ = Child("CleanObj");
  Ref<RubbedLayer> dirt_ = Child("Dirt");
  Node rug_ = Child("Ditan"), band_ = Child("Band"), sheet_ = Child("Roll"), kindsOfHair_ = Child("Feathers");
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
    co_await FinishAfter(0.2s);
  }

  Sequence LiftTheCat() {
    guide_ = ShowSlideGuide(object, {-0.22, -0.7}, Slide::Down, 0.4);
    cat_->touchDownCallback = {this, [this] { guide_.Stop(), cat_.StopMoving(); }};
    Rect rug = rug_.Bounds();
    rug.height += aboveRug;
    for (Lasting turn = cat_->Turn();;) {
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

  // Only going up or down turns it, and not before it has met the first hair.
  Sequence TurnTheSheet() {
    for (;;) {
      Vec way = co_await roller_->Moved();
      if (way.y == 0) continue;
      float scrolled = 0;
      if (sheet_.ChildCount() > 0) {
        scrolled = std::clamp(sheet_.LocalPosition().y + way.y / 3, lowest, highest);
        sheet_.SetLocalPosition({0, scrolled});
      }
      if (!std::exchange(hasCaughtHair_, false)) continue;
      PlaySound("sweater_sticky");
      if (sheet_.ChildCount() < mostHairs) StickHair(scrolled);
    }
  }

  void StickHair(float scrolled) {
    std::string name = "Feather" + std::to_string(sheet_.ChildCount());
    Node hair = sheet_.CreateCopy(kindsOfHair_.Child(Random::Whole(0, kindsOfHair_.ChildCount())));
    hair.SetName(name);
    float aside = (bandHeight + hair.SpriteSize().y) / 2;
    bool fitsBelow = scrolled - bandHeight / 2 >= lowest, fitsAbove = scrolled + bandHeight / 2 <= highest;
    bool isBelow = Random::Whole(0, 2) == 1 ? fitsBelow : !fitsAbove;
    hair.SetLocalPosition({Random::Real(-0.8, 0.8), scrolled + (isBelow ? -aside : aside) - bandMiddle});
    hair.ShowInside(band_);
    hair.SetLayer(Layer::Mid);
    hair.SetOrder(sheet_.Order());
  }
};
COMPONENT(CleanSweater);

}  // namespace
