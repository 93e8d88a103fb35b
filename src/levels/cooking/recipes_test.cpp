// Cases that the play scripts of MakeCake, MakePizza and Paint2D don't cover.
#include "levels/cooking/Pizza/touch_rotate.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

struct Recipe : InLevel {
  explicit Recipe(const std::string& name) : InLevel(name), script(play::ReadScriptOf(name)) {}

  // Plays the level's script up to the first line that begins with this text.
  void PlayUpTo(std::string_view line) {
    auto found = std::ranges::find_if(script.lines, [=](const play::Line& one) { return one.text.starts_with(line); });
    ASSERT_NE(found, script.lines.end());
    script.lines.erase(found, script.lines.end());
    play::Hand hand([] { Frames(1); });
    ASSERT_EQ(play::Play(script, hand), "");
    level = GameController::CurrentGameObj();  // the script has restarted the level
  }

  void Drag(std::string_view node, Vec to) { Press(level.Child(node).Position()), Move(to), Lift(); }
  bool IsShown(std::string_view node) const { return level.Child(node).IsShown(); }
  float Distance(std::string_view node, Vec to) const { return Length(level.Child(node).Position() - to); }

  play::Script script;
};

struct CakeLevel : Recipe {
  CakeLevel() : Recipe("MakeCake") {}
};

TEST_F(CakeLevel, TapMovesSpongeCakeToItsStand) {
  Press(level.Child("Cake").Position()), Lift(), Frames(30);
  EXPECT_LT(Distance("Cake", level.Child("CakePlace").Position()), 0.01);
}

TEST_F(CakeLevel, CandlesCanUseEachOthersPlaces) {
  PlayUpTo("drag Objects");
  const Vec left{-0.62, 2.3}, right{0.61, 2.3}, lift{0, 1};
  Drag("Candle_2", left - lift), Frames(30);
  Drag("Candle_1", left - lift), Frames(30);
  EXPECT_LT(Distance("Candle_2", left), 0.05);
  EXPECT_LT(Distance("Candle_1", right), 0.05);
}

TEST_F(CakeLevel, DecorationSlidesToItsPlaceFromAnywhereOnCake) {
  PlayUpTo("drag Objects");
  Drag("Candle_1", {2.5, -1}), Frames(30);
  EXPECT_LT(Distance("Candle_1", {0.61, 2.3}), 0.05);
}

TEST_F(CakeLevel, WrongToolGrabbedWhileReturningStillReturns) {
  const Vec rest = level.Child("CreamKnife").Position();
  Drag("CreamKnife", {0, 2}), Frames(4);
  Drag("CreamKnife", {2, 2}), Frames(40);
  EXPECT_LT(Distance("CreamKnife", rest), 0.01);
}

TEST_F(CakeLevel, MatchLightsOnlyAtFifthQuickStrike) {
  PlayUpTo("drag Match");
  Press(level.Child("Match").Position());
  for (int step = 1; step <= 30; step++) Move({-0.1f * float(step), -9.7f + 0.025f * float(step)});
  for (float x : {-1, 1, -1, 1}) Move({x, -9});
  EXPECT_FALSE(IsShown("Match/Burn"));
  Move({-1, -9});
  EXPECT_TRUE(IsShown("Match/Burn"));
}

struct PizzaLevel : Recipe {
  PizzaLevel() : Recipe("MakePizza") {}
};

TEST_F(PizzaLevel, ToppingSlidesToFreePlaceFromAnywhereOnPizza) {
  const Vec place = level.Child("Places/Sausage1").Position();
  Drag("Toppings/Sausage1", place);
  Drag("Toppings/Sausage2", place);  // the first piece is still flying there
  const Vec bowl = level.Child("Toppings/Sausage3").Position();
  Drag("Toppings/Sausage3", {3.8, 3});
  Frames(90);
  EXPECT_TRUE(IsShown("Places/Sausage1/Piece"));
  EXPECT_NE(IsShown("Places/Sausage2/Piece"), IsShown("Places/Sausage3/Piece"));
  EXPECT_LT(Distance("Toppings/Sausage3", bowl), 0.01) << "a topping dropped beside the pizza should return";
  Press(bowl), Lift(), Frames(90);
  EXPECT_TRUE(IsShown("Places/Sausage2/Piece") && IsShown("Places/Sausage3/Piece"))
      << "a tap should place toppings, too";
}

TEST_F(PizzaLevel, TheCutterStopsAtItsLimitAndCutsOnlyWhenAligned) {
  PlayUpTo("turn Pie");
  Press({0, -4}), Move({4, 0}), Lift();
  EXPECT_NEAR(level.Child("Cutter").Angles().z, 22.5 + 45, 0.01);
  EXPECT_FALSE(IsShown("Cut1"));
  Press({4, 0}), Move({3, -3}), Lift();
  EXPECT_TRUE(IsShown("Cut1"));
}

TEST_F(PizzaLevel, CutterHeldByHandleTurnsAsFarAsFinger) {
  PlayUpTo("turn Pie");
  const Vec wheel = level.Child("Cutter").Position();
  Press(wheel + Vec(0, -1)), Move(wheel + Vec(std::sin(0.3f), -std::cos(0.3f)));
  EXPECT_NEAR(level.Child("Cutter").Angles().z, 2.5 + 17.2, 0.1);
}

TEST_F(PizzaLevel, CopyingTheHandOnceAlignsCutter) {
  PlayUpTo("turn Pie");
  EXPECT_TRUE(play::ByTouch({"turn Pie -90", "follow hand", "see Cut1"}));
}

// The cutter has no line, and is seen through a camera that shows the world at half the size.
TEST_F(PizzaLevel, ACutterCanBeAimedThroughAnotherCamera) {
  Node cutter = stage.Create("Cutter"), eye = stage.Create("Eye");
  Ref<Camera> camera = eye.Add<Camera>();
  camera->SetSize(2 * MainCamera()->Size());
  auto aim = cutter.Add<SingleToolTouchRotateScript>();
  aim->toolBaseRotation = {0, 0, 10};
  aim->toolTargetRotation = {0, 0, 30};
  aim->Init(Tell("aligned"), camera);
  Frames(1);
  auto at = [=](Vec seen) { return MainCamera()->ToWorld(camera->ToScreen(seen)); };
  Press(at({4, 0})), Move(at({4, 0.08})), Lift();
  EXPECT_EQ(cutter.Angles().z, 10) << "a tiny movement must not turn the cutter";
  Press(at({4, 0})), Move(at({3.7, 1.4})), Lift();
  EXPECT_EQ(recorded, "aligned");
  EXPECT_NEAR(cutter.Angles().z, 30, 1e-4);
}

struct PaintingLevel : Recipe {
  PaintingLevel() : Recipe("Paint2D") {}
};

TEST_F(PaintingLevel, PaintGoesToTheNearestFreeHollow) {
  Vec first = level.Child("OrangeBlob").Position(), second = level.Child("WhiteBlob").Position();
  Drag("YellowTube", first + Vec(0, 1)), Frames(50);
  Drag("PinkTube", first + Vec(0, 1)), Frames(50);
  EXPECT_LT(Distance("YellowBlob", first), 0.01);
  EXPECT_LT(Distance("PinkBlob", second), 0.01);
}

TEST_F(PaintingLevel, TubeTappedWhileAnotherPoursIsNext) {
  for (auto tube : {"YellowTube", "PinkTube"}) Press(level.Child(tube).Position()), Lift();
  Frames(50);
  EXPECT_TRUE(IsShown("YellowBlob") && !IsShown("PinkBlob"));
  Frames(50);
  EXPECT_TRUE(IsShown("YellowBlob") && IsShown("PinkBlob"));
  EXPECT_GT(Distance("YellowBlob", level.Child("PinkBlob").Position()), 1);
}

TEST_F(PaintingLevel, PaintBlobReachesFullSizeUnderBrush) {
  const Node blob = level.Child("YellowBlob");
  Press(level.Child("YellowTube").Position()), Lift();
  while (!blob.IsShown()) Frames(1);
  Frames(2);
  Press(level.Child("Brush").Position()), Move(blob.Position()), Frames(30), Lift();
  EXPECT_TRUE(IsShown("YellowHead"));
  EXPECT_NEAR(blob.Scale().x, 1, 0.01);
}

TEST_F(PaintingLevel, BrushPicksUpColourInPassingOrByTap) {
  PlayUpTo("drag Brush");
  Press(level.Child("Brush").Position());
  for (auto colour : {"Yellow", "Pink"}) {
    Move(level.Child(colour + std::string("Blob")).Position()), Frames(3);
    EXPECT_TRUE(IsShown(colour + std::string("Head")));
  }
  const auto painted = [this] { return level.Child("PinkRegion").Get<CoverageLayer>()->AlphaRatio(); };
  const float before = painted();
  Move(level.Child("PinkHint").Position()), Frames(3), Lift();
  EXPECT_GT(painted(), before);
  Press(level.Child("WhiteBlob").Position()), Lift(), Frames(60);
  EXPECT_TRUE(IsShown("WhiteHead"));
}

}  // namespace
