// Tests the teacher's desk and the eraser.
#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

struct BlackboardWipeLevel : InLevel {
  BlackboardWipeLevel() : InLevel("BlackboardWipe") {}
  void Carry(Node node, Node place) { Press(node.Position()), Move(place.Position() - Vec(0, 1)), Lift(), Frames(45); }
};

TEST_F(BlackboardWipeLevel, PenFitsOnlyAfterItsHolderIsInPlace) {
  Node pen = level.Child("Things/笔3"), place = level.Child("Places/笔3");
  float messy = pen.Angles().z;
  Carry(pen, place);
  EXPECT_NEAR(pen.Angles().z, messy, 0.1);
  Carry(level.Child("笔筒"), level.Child("笔筒正前"));
  Press(pen.Position() + Vec(0.8, 0)), Move(place.Position() - Vec(0, 1)), Lift(), Frames(45);
  EXPECT_NEAR(pen.Angles().z, 0, 0.1);
  ExpectNear(pen.Position(), place.Position());
}

TEST_F(BlackboardWipeLevel, DragFromBoardPicksUpPenItSlidesOnto) {
  const Node eraser = level.Child("eraser"), pen = level.Child("Things/笔3");
  const Vec rest = eraser.Position();
  Press({0, 4}), Move({1, 4}), Frames(60);
  ExpectNear(eraser.Position(), rest);
  Move(pen.Position()), Move({2, 0});
  ExpectNear(pen.Position(), {2, 1});
}

TEST_F(BlackboardWipeLevel, EraserLiesOnItsLedgeAtTheEnd) {
  const Vec ledge = level.Child("eraser").Position();
  play::Hand hand([] { Frames(1); });
  ASSERT_EQ(play::Play(play::ReadScriptOf("BlackboardWipe"), hand), "");
  ExpectNear(GameController::CurrentGameObj().Child("eraser").Position(), ledge);
}

TEST_F(BlackboardWipeLevel, DeskMovesUpToMakeRoomForBanner) {
  Node globe = level.Child("Things/地球仪");
  Global::IsBannerActive = true;
  float raised = globe.Position().y;
  Global::IsBannerActive = false;
  EXPECT_NEAR(raised - globe.Position().y, Global::IS_IPHONEX ? 1.5 : 1, 0.01);
}

}  // namespace
