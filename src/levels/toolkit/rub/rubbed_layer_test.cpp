// RubbedLayer: a carpet is soaped, rinsed and wiped dry.
#include "levels/toolkit/rub/rubbed_layer.h"
#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Carpet : BaseController {
  Ref<RubbedLayer> foam_ = Child("Foam"), water_ = Child("Water"), dirt_ = Child("Dirt");
  Ref<Brush> bristles_ = Child("Bristles"), jet_ = Child("Jet"), lip_ = Child("Lip");
  std::string done;

  Sequence Play() override {
    bristles_.Show();
    co_await foam_->RubbedIn(0.95, {.sound = "spread_foam"});
    done += "soaped ";
    bristles_.Hide();
    jet_.Show();
    Awaitable rinsing = foam_->RubbedOff(0.05, {.also = {dirt_}});
    co_await water_->RubbedIn(0.95);
    co_await rinsing;
    done += "rinsed ";
    jet_.Hide();
    lip_.Show();
    co_await water_->RubbedOff(0, {.after = 0.5s});
    done += "dry";
  }
};

TEST(RubbedLayer, WashesACarpet) {
  inside::OpenPackage("resources");
  Node scene = Scene().CreateFrom("Carpet");
  Ref<Carpet> carpet = scene.Add<Carpet>();
  Sequence washing = carpet->Play();
  NextFrameOfGame();

  // All three brushes move up and down over the carpet, in rows that only just touch.
  Rect rug = scene.Child("Rug").Bounds();
  int frames = 0;
  for (; washing.IsRunning() && frames < 60 * 60; frames++) {
    float way = float(frames % 400) / 400, height = float(frames % 50) / 25;
    Vec tip(rug.x + rug.width * way, rug.y + rug.height * std::abs(1 - height));
    for (Node brush : {Node(carpet->bristles_), Node(carpet->jet_), Node(carpet->lip_)}) brush.SetPosition(tip);
    NextFrameOfGame();
  }
  EXPECT_EQ(carpet->done, "soaped rinsed dry");
  EXPECT_LT(frames, 30 * 60);
  scene.Destroy();
}

struct RubbingWithATool : OnStage {
  Node scene = (inside::OpenPackage("resources"), stage.CreateFrom("Carpet"));
  Ref<Tool> brush = scene.Child("Brush").Add<Tool>();
  Ref<RubbedLayer> foam = scene.Child("Foam").Add<RubbedLayer>();
  Vec rug = scene.Child("Rug").Bounds().Centre(), beside = Vec(0, 40);

  RubbingWithATool() {
    brush->isTakenAnywhere = true, brush->staysOnScreen = false;
    brush.SetPosition(beside);
    Frames(1);
  }
};

TEST_F(RubbingWithATool, OnlyRealProgressIsReportedAndFlicksCount) {
  engine::Run(foam->RubbedIn(0.99, {.with = brush, .onProgress = Tell("progress ")}));
  Press({0, 0}), Move({1, 0}), Lift(), Frames(20);  // until the brush has moved back into view
  EXPECT_EQ(recorded, "");
  brush.SetPosition(rug + Vec(12, 0));
  Press({0, 0}), Flick({-12, 0}), Frames(5);
  EXPECT_GT(foam.Get<CoverageLayer>()->AlphaRatio(), 0.05);
  Press({0, 0}), Move({0, 2}), Frames(5);
  EXPECT_EQ(recorded, "progress ");
}

TEST_F(RubbingWithATool, OnlyTheLastSpecksAreFinishedAutomatically) {
  Ref<CoverageLayer> layer = foam.Get<CoverageLayer>();
  const Rect area = scene.Child("Rug").Bounds();
  struct Case {
    float needed, covered;
    bool isEnough;
  };
  for (auto [needed, covered, isEnough] : {Case{0.99, 0.95, false}, {0.99, 0.975, true}, {0.9, 0.88, false}}) {
    Sequence soaping = foam->RubbedIn(needed, {.with = brush});
    Press({0, 0});
    for (int row = 0; layer->AlphaRatio() < covered; row++)
      for (int side : {0, 1}) brush.SetPosition({area.x + side * area.width, area.y + 0.2f * row}), Frames(1);
    Move({0.1, 0});
    EXPECT_TRUE(soaping.IsRunning()) << "rubbing must not end before the finger is lifted";
    Lift(), Frames(70);
    EXPECT_EQ(soaping.IsRunning(), !isEnough) << covered;
    soaping.Stop();
  }
}

// A soft brush leaves gaps so faint that AlphaRatio ignores them. They have to be filled, too.
TEST_F(RubbingWithATool, NoFaintTracesRemain) {
  Ref<CoverageLayer> layer = foam.Get<CoverageLayer>();
  const Rect area = scene.Child("Rug").Bounds();
  const Sequence soaping = foam->RubbedIn(1, {.with = brush});
  Press({0, 0});
  for (float y = 0; layer->AlphaRatio() < 1 && y < area.height + 2; y += 0.1f)
    for (int side : {0, 1}) brush.SetPosition({area.x + side * area.width, area.y + y}), Frames(1);
  ASSERT_EQ(layer->AlphaRatio(), 1);
  EXPECT_LT(layer->MatchRatio(0), 1);
  Move({0.1, 0}), Frames(30);
  EXPECT_EQ(layer->MatchRatio(0), 1);
}

TEST_F(RubbingWithATool, LayerIsCheckedWhenToolMovesOrInEveryFrame) {
  for (bool everyFrame : {false, true}) {
    Sequence soaping = foam->RubbedIn(0.9, {.with = brush, .everyFrame = everyFrame});
    Press({0, 0});
    foam.Get<CoverageLayer>()->Finish(), Frames(30);
    EXPECT_EQ(soaping.IsRunning(), !everyFrame);
    Move({1, 0});
    EXPECT_EQ(brush->IsCurrent(), !everyFrame) << "the tool should stay current until the stroke ends";
    Lift(), Frames(2);
    EXPECT_FALSE(soaping.IsRunning());
  }
}

}  // namespace
