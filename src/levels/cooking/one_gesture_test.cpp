// What the scripts of the rolls, the napkins and the knife can't tell.
#include "engine/ui.h"
#include "levels/toolkit/level_test.h"

namespace {

struct RollLevel : InLevel {
  RollLevel() : InLevel("ToiletPaper") {}
  float Thickness() const { return level.Child("Body").Scale().y; }
};

TEST_F(RollLevel, TheStripRunsOnAndNeverGoesBack) {
  Press({0, -4}), Move({0, 0}), Lift();
  EXPECT_FLOAT_EQ(Thickness(), 1.2);
  Press({0, 0}), Move({0, -1}), Move({0, -2}), Lift();
  float whenLetGo = Thickness();
  Frames(20);
  EXPECT_LT(Thickness(), whenLetGo);
}

struct NapkinLevel : InLevel {
  NapkinLevel() : InLevel("CountTissuePaper") {}
  std::string Count() const {
    return level.Child("TensDigit").Get<Text>()->String() + level.Child("UnitsDigit").Get<Text>()->String();
  }
  void PullUp(float way) {
    Press({0, -2});
    for (int step = 1; step <= 20; step++) Move({0, -2 + way * float(step) / 20});
    Lift(), Frames(30);
  }
};

TEST_F(NapkinLevel, AShortPullSpringsBackAndALongOneTears) {
  Node napkin = level.Child("Opening").Child(0);
  PullUp(2);
  EXPECT_EQ(Count(), "50");
  EXPECT_FLOAT_EQ(napkin.Scale().y, 1);
  EXPECT_NEAR(napkin.Position().y, -2.8, 0.11);
  PullUp(4), Frames(30);
  EXPECT_EQ(Count(), "49");
  EXPECT_FALSE(napkin);
}

struct CucumberLevel : InLevel {
  CucumberLevel() : InLevel("Cut_Cucumber") {}
  int Slices() const { return level.Child("LeftRoot").ChildCount(); }
};

TEST_F(CucumberLevel, ATouchCutsOnceAndWaitsForTheKnife) {
  Press({0, -8}), Frames(60), Lift();
  EXPECT_EQ(Slices(), 1);
  Press({0, -8}), Lift(), Press({0, -8}), Frames(30);
  EXPECT_EQ(Slices(), 3);
}

}  // namespace
