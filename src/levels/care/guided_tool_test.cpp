#include "levels/care/guided_tool.h"

#include "engine/assets/package.h"
#include "levels/toolkit/stage_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct GuidedToolOnStage : OnStage {
  GuidedToolOnStage() { inside::OpenPackage("resources"); }
  Ref<GuidedTool> swab = AddNode("Swab", {}).Add<GuidedTool>();
  const GuidedDrag way{.from = {0, -3}, .aim = {0, 1}, .place = {1, 2}};
};

TEST_F(GuidedToolOnStage, ToolNearAimSlidesToItsPlace) {
  Sequence leading = swab->Lead(way, {.fliesIn = false});
  Frames(1), Press({0, -3}), Move({0.8, 2}), Frames(60);
  ExpectNear(swab.Position(), way.place);
  EXPECT_TRUE(leading.IsRunning());
  EXPECT_TRUE(stage.Child("Marker"));

  Flick({0, 1}), Frames(60);
  EXPECT_FALSE(leading.IsRunning());
  ExpectNear(swab.Position(), way.place);
  EXPECT_FALSE(stage.Child("Marker"));
}

TEST_F(GuidedToolOnStage, ToolComesAtOnceToFingerThatTouchesAim) {
  Sequence leading = swab->Lead(way, {.fliesIn = false});
  Frames(1), Press({0.1, 1.1}), Frames(2), Lift(), Frames(40);
  EXPECT_FALSE(leading.IsRunning());
  ExpectNear(swab.Position(), way.place);
}

TEST_F(GuidedToolOnStage, ToolSlidesToItsPlaceWhenOnlyTheFingerReachesAim) {
  Sequence leading = swab->Lead(way, {.fliesIn = false});
  Frames(1), Press({0.4, -3}), Move({0.4, -1}), Frames(2);
  EXPECT_TRUE(leading.IsRunning());
  Move({0, 1}), Lift(), Frames(60);
  EXPECT_FALSE(leading.IsRunning());
  ExpectNear(swab.Position(), way.place);
}

TEST_F(GuidedToolOnStage, ContinuedStrokeLeadsToolToNextAim) {
  Sequence leading = swab->Lead(way, {.fliesIn = false});
  Frames(1), Press({0, -3}), Move({0, 1}), Frames(60);
  EXPECT_FALSE(leading.IsRunning());
  leading = swab->Lead({.from = {0, -3}, .aim = {2, 1}, .place = {2, 2}}, {.fliesIn = false});
  Frames(2), Move({2, 1}), Frames(60);
  EXPECT_FALSE(leading.IsRunning());
  ExpectNear(swab.Position(), {2, 2});
}

TEST_F(GuidedToolOnStage, TouchOfNextAimIsRememberedWhileToolIsBusy) {
  const GuidedDrag next{.from = {0, -3}, .aim = {2, 1}, .place = {2, 2}};
  for (const Vec touch : {Vec(-2, 1), Vec(2, 1)}) {
    Sequence leading = swab->Lead(way, {.fliesIn = false});
    Frames(1), Press({0, 1}), Frames(2), Lift(), Frames(40);
    EXPECT_FALSE(leading.IsRunning());
    Press(touch), Frames(2), Lift(), Frames(10);
    leading = swab->Lead(next, {.fliesIn = false});
    Frames(40);
    EXPECT_EQ(leading.IsRunning(), touch != next.aim);
    leading.Stop();
  }
}

TEST_F(GuidedToolOnStage, GuideHandAppearsAfterFlightAndHidesOnAnyTouch) {
  Sequence leading = swab->Lead(way, {.showsHand = true});
  EXPECT_FALSE(stage.Child("Hand"));
  Frames(90);
  ExpectNear(swab.Position(), way.from);
  EXPECT_TRUE(stage.Child("Hand"));
  Press({-3, 5}), Frames(1);
  EXPECT_FALSE(stage.Child("Hand"));
}

TEST_F(GuidedToolOnStage, ReminderHandPointsToAimNotToFinalPlace) {
  swab.Get<BoxCollider>()->SetOffset({2, -1});  // the tool's head isn't in its middle
  Sequence leading = swab->Lead(way, {.fliesIn = false});
  Frames(360);
  const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
  ASSERT_EQ(hands.size(), 1u);
  ExpectNear(hands[0].ToWorld(hands[0]->Path()[1]), way.aim);
}

}  // namespace
