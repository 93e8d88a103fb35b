#include "levels/toolkit/level_test.h"
#include "play/script_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

using play::ByTouch;

struct Shredder : InLevel {
  Shredder() : InLevel("PaperShredder") {}
  void SwipeDown(Vec from) { Press(from), Flick(from - Vec(0, 2)); }
  float HeightOf(const char* paper) { return level.Child(paper).Position().y; }
};

TEST_F(Shredder, ShredderFeedsNewestPaperFirstAndAcceptsNoneMeanwhile) {
  ASSERT_TRUE(ByTouch({"drag Storm to 0 5.54", "drag Alarm to 0 5.54", "wait 0.6"}));
  SwipeDown(level.Child("Filebox").Position());
  SwipeDown(level.Child("Tangle").Position());
  Frames(30);
  EXPECT_NEAR(HeightOf("Alarm"), 4.7, 0.01);  // only a swipe from empty space counts

  const Vec pinned = level.Child("Bill").Position();
  SwipeDown({0, 0});
  Press(pinned), Frames(15), Flick({0, 4.54});
  Frames(30);
  EXPECT_LT(HeightOf("Alarm"), 0);
  EXPECT_NEAR(HeightOf("Storm"), 4.7, 0.01);
  ExpectNear(level.Child("Bill").Position(), pinned);
  EXPECT_TRUE(level.Child("Wrong").IsShown());

  Frames(100);
  Press(pinned), Flick({0, 4.54});
  Frames(40);
  EXPECT_NEAR(HeightOf("Storm"), -21, 0.01);
  EXPECT_NEAR(HeightOf("Bill"), 4.7, 0.01);
}

TEST_F(Shredder, GuideHandShowsHowToPullPaperDown) {
  ASSERT_TRUE(ByTouch({"drag Storm to 0 5.54", "wait 0.6"}));
  const Ref<GuideHand> hand = level.All<GuideHand>().at(0);
  EXPECT_TRUE(level.Child("Storm").Bounds().Contains(hand.ToWorld(hand->Path()[0])));
}

TEST_F(Shredder, PlayerCanLeaveUntilLastPaperIsShredded) {
  ASSERT_TRUE(ByTouch({"drag Storm Alarm Tangle Heartache Bill to 0 5.54", "wait 0.6"}));
  SwipeDown({0, 0}), Frames(290);
  Push(play::Find("InGameView/Back")), Frames(5);
  EXPECT_TRUE(IsOpen("GameSettingView"));
}

}  // namespace
