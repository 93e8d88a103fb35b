// When the capybara's tools may be taken.
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

struct AtTheTub : InLevel {
  AtTheTub() : InLevel("KapibalaBath") {}
};

TEST_F(AtTheTub, TheSoapMayComeWhileTheCapybaraJumpsIn) {
  ASSERT_TRUE(play::ByTouch({"drag Log to 0 -3", "drag Road/* home", "tap shuiguan"}));
  const Node pipe = level.Child("shuiguan"), soap = level.Child("cat_muyulu_pingshen");
  ASSERT_TRUE(Soon([=] { return !pipe.IsShown(); }));
  Frames(20);
  Press(soap.Position()), Move({1.5, 0.5}), Lift(), Frames(5);
  EXPECT_FALSE(level.Child("Wrong").IsShown());
  EXPECT_TRUE(Soon([this] { return level.Child("Squirt").IsShown(); }, 5s));
}

}  // namespace
