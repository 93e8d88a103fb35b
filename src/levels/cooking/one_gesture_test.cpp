// Cases that the play scripts of the paper rolls, the napkins, the knives, the corn and the bubbles don't cover.
#include "data/user_data.h"
#include "engine/ui.h"
#include "levels/toolkit/level_test.h"

namespace {

struct RollLevel : InLevel {
  RollLevel() : InLevel("ToiletPaper") {}
  float Thickness() const { return level.Child("Body").Scale().y; }
};

TEST_F(RollLevel, PaperStripKeepsUnrollingAndNeverRollsBack) {
  Press({0, -4}), Move({0, 0}), Lift();
  EXPECT_FLOAT_EQ(Thickness(), 1.2);
  Press({0, 0}), Move({0, -1}), Move({0, -2}), Lift();
  float whenLetGo = Thickness();
  Frames(20);
  EXPECT_LT(Thickness(), whenLetGo);
}

TEST_F(RollLevel, PaperCanBePulledFromAnywhere) {
  Press({-4, 8}), Move({-4, 6}), Lift();
  EXPECT_LT(Thickness(), 1.2);
}

TEST_F(RollLevel, EmptyCoreWobblesAndComesToRest) {
  Node core = level.Child("Core"), strip = level.Child("Strip");
  float rest = core.Position().y;
  Press({0, 0}), Move({0, -100}), Frames(3);
  EXPECT_NE(core.Position().y, rest);
  Frames(25);
  EXPECT_FLOAT_EQ(core.Position().y, rest);
  EXPECT_FALSE(strip.IsShown());
}

struct NapkinLevel : InLevel {
  NapkinLevel() : InLevel("CountTissuePaper") {}
  std::string Count() const {
    return level.Child("TensDigit").Get<Text>()->String() + level.Child("UnitsDigit").Get<Text>()->String();
  }
  void Pull(float way) {
    Press({0, -2});
    for (int step = 1; step <= 20; step++) Move({0, -2 + way * float(step) / 20});
  }
  void PullUp(float way) { Pull(way), Lift(), Frames(30); }
};

TEST_F(NapkinLevel, ShortPullSpringsBackAndLongPullTearsNapkin) {
  Node napkin = level.Child("Opening").Child(0);
  PullUp(2);
  EXPECT_EQ(Count(), "12");
  EXPECT_FLOAT_EQ(napkin.Scale().y, 1);
  EXPECT_NEAR(napkin.Position().y, -2.8, 0.11);
  PullUp(4), Frames(30);
  EXPECT_EQ(Count(), "11");
  EXPECT_FALSE(napkin);
}

TEST_F(NapkinLevel, EachPullAndEachTapTakesOneNapkin) {
  PullUp(8.2), Frames(30);
  EXPECT_EQ(Count(), "11");
  for (const char* left : {"10", "09"}) {
    Press({0, -2}), Lift(), Frames(60);
    EXPECT_EQ(Count(), left);
  }
}

TEST_F(NapkinLevel, RemainingFingerTakesOverNapkin) {
  Node napkin = level.Child("Opening").Child(0);
  Pull(4), Frames(15);
  ASSERT_EQ(Count(), "11");
  const Vec held = napkin.Position();
  Press({2, -1}, 1), Move({2, -2}, 1), Lift(), Frames(5);
  ExpectNear(napkin.Position(), held);
  Move({1, -2}, 1);
  ExpectNear(napkin.Position(), held - Vec(1.5, 0));
  Lift(1), Frames(60);
  EXPECT_FALSE(napkin);
}

TEST_F(NapkinLevel, LeavingWithLastNapkinHeldDoesNotWin) {
  for (int left = 12; left > 1; left--) PullUp(4), Frames(30);
  Pull(4), Frames(10);
  ASSERT_EQ(Count(), "00");
  GameController::ResetGameState();
  EXPECT_FALSE(UserData::GetCategoryLevelFinished("CalmoGame", "CountTissuePaper"));
}

struct MelonLevel : InLevel {
  MelonLevel() : InLevel("Cut_Watermelon") {}
  Node knife = level.Child("Knife"), melon = level.Child("Melon");
  std::string Share(const char* label) const { return level.Child(label).Get<Text>()->String(); }
};

TEST_F(MelonLevel, KnifeSwingsOnAfterAMissAndCanCut) {
  melon.SetPosition({.x = 20});
  Press({0, -8}), Lift();
  float droppedAt = knife.Position().x;
  Frames(30);
  EXPECT_EQ(knife.Position().x, droppedAt);
  Frames(45);
  EXPECT_LT(knife.Position().x, droppedAt);

  melon.SetPosition({.x = 0});
  Press({0, -8});
  knife.SetPosition({.x = -1.4});  // cuts off 30.7 % of the melon
  Lift(), Frames(90);
  EXPECT_EQ(Share("LeftShare"), "30%");
  EXPECT_EQ(Share("RightShare"), "70%");
}

struct CucumberLevel : InLevel {
  CucumberLevel() : InLevel("Cut_Cucumber") {}
  int Slices() const { return level.Child("LeftRoot").ChildCount(); }
};

TEST_F(CucumberLevel, EachTouchCutsOneSliceEvenWhileKnifeIsBusy) {
  Press({0, -8}), Frames(60), Lift();
  EXPECT_EQ(Slices(), 1);
  Press({0, -8}), Lift(), Press({0, -8}), Frames(30);
  EXPECT_EQ(Slices(), 3);
}

TEST_F(CucumberLevel, KnifeStartsAtFirstTouchAndContinuesToTheEnd) {
  const Node knife = level.Child("Knife");
  const float start = knife.Position().x;
  Frames(900);
  EXPECT_EQ(knife.Position().x, start);
  for (int slice = 0; slice < 12; slice++) Press({0, -8}), Lift(), Frames(28);  // two cuts per second
  EXPECT_EQ(Slices(), 12);
  Frames(60);
  EXPECT_LT(knife.Position().x, -start) << "the knife should continue even after enough slices";
  Press({0, -8}), Lift(), Frames(5);
  EXPECT_EQ(Slices(), 13);
}

TEST_F(CucumberLevel, TooFewSlicesBringANewCucumber) {
  Press({0, -8}), Lift(), Frames(590);
  EXPECT_EQ(Slices(), 1);
  Frames(110);
  EXPECT_EQ(Slices(), 0);
  Press({0, -8}), Lift(), Frames(10);
  EXPECT_EQ(Slices(), 1);
}

struct CornLevel : InLevel {
  CornLevel() : InLevel("ShuckingCorn") {}
};

TEST_F(CornLevel, LeafCanBeTappedOrPulledOff) {
  Node left = level.Child("LeftLeaf"), right = level.Child("RightLeaf");
  Press({-1, 0}), Lift(), Frames(60);
  EXPECT_FALSE(left.IsShown());
  Press({1, 0}), Move({1.5, 0}), Move({2, -1}), Lift(), Frames(60);
  EXPECT_FALSE(right.IsShown());
}

struct BubbleLevel : InLevel {
  BubbleLevel() : InLevel("BubblePop") { Frames(60); }
  std::vector<Node> Bubbles() const { return level.Child("Bubbles").Children(); }
};

TEST_F(BubbleLevel, BubblePopsWhereverItIsHit) {
  for (int i = 0; i < 10; i++) {
    Node bubble = Bubbles()[i];
    const float aside = 0.5f * bubble.Scale().x;
    if (!bubble.IsShown() || std::abs(bubble.Position().y) > 6) continue;
    Press(bubble.Position() + Vec(i % 2 == 0 ? aside : -aside, 0)), Lift(), Frames(30);
    EXPECT_FALSE(bubble.IsShown()) << i;
  }
}

TEST_F(BubbleLevel, BubblesDoNotStayBehindButtons) {
  Node bubble = Bubbles()[0];
  bubble.SetPosition({2, 8});
  Frames(240);
  EXPECT_FALSE(bubble.IsShown());
}

}  // namespace
