// Tests when the capybara's tools can be used.
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct AtTheTub : InLevel {
  AtTheTub() : InLevel("KapibalaBath") {}
};

TEST_F(AtTheTub, SoapCanBeBroughtWhileCapybaraJumpsIn) {
  ASSERT_TRUE(play::ByTouch({"drag Log to 0 -3", "drag Road/* home", "tap shuiguan"}));
  const Node pipe = level.Child("shuiguan"), soap = level.Child("cat_muyulu_pingshen");
  ASSERT_TRUE(Soon([=] { return !pipe.IsShown(); }));
  Frames(20);
  Press(soap.Position()), Move({1.5, 0.5}), Lift(), Frames(5);
  EXPECT_FALSE(level.Child("Wrong").IsShown());
  EXPECT_TRUE(Soon([this] { return level.Child("Squirt").IsShown(); }, 5s));
}

TEST_F(AtTheTub, HeldBrushReturnsWhenSoapSquirts) {
  ASSERT_TRUE(play::ByTouch({"drag Log to 0 -3", "drag Road/* home", "tap shuiguan"}));
  const Node pipe = level.Child("shuiguan"), soap = level.Child("cat_muyulu_pingshen");
  const Node brush = level.Child("cat_shuazi_benti");
  const Vec home = brush.Position();
  ASSERT_TRUE(Soon([=] { return !pipe.IsShown(); }));
  Press(soap.Position()), Move({1.5, 0.5}), Lift();  // the capybara is still jumping in
  Press(brush.Position()), Move({0, -2});
  EXPECT_TRUE(Soon([this] { return level.Child("Squirt").IsShown(); }, 5s));
  Lift(), Frames(30);
  ExpectNear(brush.Position(), home);
}

TEST_F(AtTheTub, ShowerHeadStartsEvenIfTappedTooEarly) {
  ASSERT_TRUE(play::ByTouch({"drag Log to 0 -3", "drag Road/* home", "tap shuiguan", "see Duck", "wait 3",
                             "drag cat_muyulu_pingshen to 1.5 0.5", "rub cat_shuazi_benti over Foam"}));
  const Node wet = level.Child("Wet"), showerHead = level.Child("cat_huasa");
  EXPECT_FALSE(wet.IsShown());
  Press(showerHead.Get<Collider>()->Bounds().Centre()), Lift();
  EXPECT_TRUE(Soon([=] { return wet.IsShown(); }));
}

TEST_F(AtTheTub, StrokeOverTheTurtleDuringDryingIsNoTap) {
  ASSERT_TRUE(play::ByTouch({"drag Log to 0 -3", "drag Road/* home", "tap shuiguan", "see Duck", "wait 3",
                             "drag cat_muyulu_pingshen to 1.5 0.5", "rub cat_shuazi_benti over Foam", "tap cat_huasa",
                             "tap cat_chuifengji", "pull down"}));
  const Vec turtle = level.Child("wuguitou").Get<Collider>()->Bounds().Centre();
  Press(turtle), Move(turtle - Vec(0, 2)), Lift(), Frames(600);
  EXPECT_FALSE(play::IsWon());
  Press(turtle), Lift();
  EXPECT_TRUE(Soon(play::IsWon));
}

TEST_F(AtTheTub, TapKeepsGuideVisibleAndDragHidesIt) {
  auto isShown = [] { return !Scene().All<GuideHand>().empty(); };
  ASSERT_TRUE(Soon(isShown, 3s));
  const Vec log = level.Child("Log").Position();
  Press(log), Move(log + Vec(0.05, 0)), Lift(), Frames(10);
  EXPECT_TRUE(isShown());
  Press(log), Move(log + Vec(1, 0)), Lift(), Frames(60);
  EXPECT_FALSE(isShown());
}

}  // namespace
