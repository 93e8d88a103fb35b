// Tests levels in which items have exact places: near misses, limits, and players who are too quick.
#include "engine/geometry.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

using play::ByTouch;

struct AtDesk : InLevel {
  using InLevel::InLevel;
  Ref<Item> Get(const char* name) { return level.Child(name).Get<Item>(); }
  Vec At(const char* name) { return level.Child(name).Position(); }

  // Drags an item until the item itself is at `to`, and drops it there. No time passes after the drop.
  void Bring(const char* name, Vec to) {
    Vec finger = At(name);
    Press(finger);
    Move(finger += Vec(0, 0.5));
    Frames(15);
    for (int i = 0; i < 8; i++) Move(finger += to - At(name)), Frames(2);
    Lift();
  }

  void BringHome(std::vector<const char*> names) {
    for (const char* name : names) Bring(name, Get(name)->finalPos), Frames(25);
  }
};

struct CrookedPictures : InLevel {
  CrookedPictures() : InLevel("PaintAdjust") { Frames(60); }
};
TEST_F(CrookedPictures, PictureCanBeTurnedUprightWhileItShakes) {
  const Node picture = level.Child("Sunflowers");
  const Vec centre = picture.Position(), grip(0, 1.2);
  for (float degrees : {9.f, 8.25f}) {
    Press(centre + grip);
    for (int step = 1; step <= 10; step++) Move(centre + TurnedAbout(grip, {}, {0, 0, 1}, -degrees * float(step) / 10));
    Lift(), Frames(10);
  }
  Frames(20);
  EXPECT_NEAR(picture.Angles().z, 0, 0.01);
}

struct ButterflyBoard : AtDesk {
  ButterflyBoard() : AtDesk("Butterfly") {}
};
TEST_F(ButterflyBoard, ButterflyThatMissesItsPlaceSinksBackAndBlocksPicking) {
  Vec start = At("Monarch"), shadow = At("Monarch_Shadow"), other = At("Luna");
  // In the second case the butterfly would hide the peacock, so it returns to its start position.
  for (auto [aside, rests] : {std::pair(0.95f, 0.95f), {0.41f, start.x}}) {
    Bring("Monarch", shadow + Vec(aside, 0));
    Press(other);
    Frames(20);
    ExpectNear(At("Luna"), other);
    Lift(), Frames(20);
    ExpectNear(At("Monarch"), {rests, start.y});
  }
  Bring("Monarch", shadow + Vec(0.39, 0));
  Frames(20);
  ExpectNear(At("Monarch"), shadow);
}

TEST_F(ButterflyBoard, ButterflyHeldByWingSnapsWhenThatWingFits) {
  const Vec wing(0.5, 0.2);
  Press(At("Luna") + wing), Frames(15), Move(At("Luna_Shadow") + wing), Lift(), Frames(20);
  ExpectNear(At("Luna"), At("Luna_Shadow"));
}

TEST_F(ButterflyBoard, ButterfliesRiseFasterThanFinger) {
  Vec start = At("Luna");
  Press(start);
  Frames(15);
  Move(start + Vec(1, 1));
  ExpectNear(At("Luna"), start + Vec(1, Picker::UsualHeight() + 1.2f));
}

TEST_F(ButterflyBoard, FingerOnEmptySpaceTakesNothingAndBlocksSecondFinger) {
  Vec luna = At("Luna"), monarch = At("Monarch");
  Press({0, 0.6});
  Move(luna);
  Press(monarch, 1);
  Frames(15);
  ExpectNear(At("Luna"), luna);
  ExpectNear(At("Monarch"), monarch);
}

TEST_F(ButterflyBoard, NearestObjectIsTakenUnlessFourFifthsAreCovered) {
  Node below = level.Child("Monarch"), above = level.Child("Luna");
  above.SetLayer(Layer::Mid);
  below.Get<BoxCollider>()->SetSize({1, 1}), above.Get<BoxCollider>()->SetSize({1, 3});
  for (auto [aside, taken] : {std::pair(0.3f, below), {0.05f, above}}) {
    below.SetLayer(Layer::Bottom);
    below.SetPosition({0, 0}), above.SetPosition({aside, 0});
    Press({0, 0});
    Frames(15);
    EXPECT_NEAR(taken.Position().y, Picker::UsualHeight(), 0.01) << aside;
    Lift();
    Frames(30);
  }
}

TEST_F(ButterflyBoard, ButterflyWithoutShadowIsReportedAndDoesNotBlockWin) {
  Vec start = At("Luna"), shadow = At("Luna_Shadow");
  level.Child("Luna_Shadow").Destroy();
  Bring("Luna", shadow);
  Frames(30);
  EXPECT_EQ(std::exchange(errors, 0), 1);
  ExpectNear(At("Luna"), start);
  BringHome({"Monarch", "Morpho", "Swallowtail", "Sweetheart", "Peacock", "Emperor"});
  EXPECT_TRUE(ByTouch({"won"}));
}

struct KeyboardDesk : AtDesk {
  KeyboardDesk() : AtDesk("Keyboard") {}
};
TEST_F(KeyboardDesk, KeyboardSlidesToItsLimitWithItsKeys) {
  Bring("KeyG", At("KeyG_Shadow"));
  Frames(20);
  Press({-3, -1.2});
  Move({3, 1});
  ExpectNear(At("Shadows"), {2.57, 0});
  ExpectNear(At("KeyG"), At("KeyG_Shadow"));
}

TEST_F(KeyboardDesk, TapOnArrowScrollsToThatSide) {
  Press({1.4, -1.2}), Lift(), Frames(40);
  ExpectNear(At("Shadows"), {-2.57, 0});
  Press({2, 1.2}), Lift(), Frames(40);  // a tap on a key does nothing
  ExpectNear(At("Shadows"), {-2.57, 0});
  Press({-1.2, -1.2}), Lift(), Frames(40);  // the same arrow again, as it is the only visible one
  ExpectNear(At("Shadows"), {2.57, 0});
}

TEST_F(KeyboardDesk, ArrowWorksBesideRestingThumbAndMovesNewKeyToo) {
  Press({0, 5.5}, 1), Frames(20);
  Press({1.4, -1.2}), Lift(), Frames(20), Lift(1);
  const Vec key = At("KeyG");
  Press(key), Flick(At("KeyG_Shadow") - Vec(0, Picker::UsualHeight())), Frames(60);
  ExpectNear(At("Shadows"), {-2.57, 0});
  ExpectNear(At("KeyG"), At("KeyG_Shadow"));
}

TEST_F(KeyboardDesk, FingerSlidingOntoAKeyLiftsIt) {
  Vec key = At("KeyM");
  Press({0, -6.6});
  Move(key);
  Frames(15);
  ExpectNear(At("KeyM"), key + Vec(0, Picker::UsualHeight()));
}

struct FingerStage : AtDesk {
  FingerStage() : AtDesk("FingerCareer") { Frames(60); }
};
TEST_F(FingerStage, FlickedObjectLandsWhereItWasAimed) {
  Vec home = Get("LifeRing")->finalPos;
  Press(At("LifeRing"));
  Flick(home - Vec(0, 1));
  Frames(20);
  ExpectNear(At("LifeRing"), home);
}

struct WindowSill : AtDesk {
  WindowSill() : AtDesk("Sill") {}
};
TEST_F(WindowSill, OnlyMisplacedPotsSwap) {
  Vec cactus = At("Cactus"), sunflower = At("Sunflower");
  ASSERT_TRUE(ByTouch({"drag Cactus to 0 5.4", "wait 0.2"}));  // dropped where there is only the curtain
  ExpectNear(At("Cactus"), cactus);
  ASSERT_TRUE(ByTouch({"drag Cactus to Sunflower", "wait 0.2"}));
  ExpectNear(At("Cactus"), sunflower);
  ExpectNear(At("Sunflower"), cactus);
  BringHome({"Sunflower"});
  ASSERT_TRUE(ByTouch({"see Sunflower/Bloom", "wait 0.2", "drag Cactus to Sunflower", "wait 0.2"}));
  ExpectNear(At("Cactus"), sunflower);
}

struct ChessBoard : AtDesk {
  ChessBoard() : AtDesk("ChessBoardCollection") {}
};
TEST_F(ChessBoard, IdenticalPiecesShareSquaresAndMovingPieceCannotBeTaken) {
  Vec left = Get("WhiteRook_PerPos_1")->finalPos, right = Get("WhiteRook_PerPos_2")->finalPos;
  Bring("WhiteRook_PerPos_2", left + Vec(0.7, 0));
  Press(At("WhiteRook_PerPos_2"));
  Flick(right);
  Frames(50);
  ExpectNear(At("WhiteRook_PerPos_2"), left);
  Bring("WhiteRook_PerPos_1", left);
  EXPECT_FALSE(Get("WhiteRook_PerPos_1")->place);
  Bring("WhiteRook_PerPos_1", right);
  EXPECT_TRUE(Get("WhiteRook_PerPos_1")->place);
}

struct Lighthouse : AtDesk {
  Lighthouse() : AtDesk("Battery") { Frames(60); }
};
TEST_F(Lighthouse, ThinBatteriesSwapPlacesAndAnyOrderWins) {
  Vec first = Get("Thin_PerPos_Single_1")->finalPos, second = Get("Thin_PerPos_Single_2")->finalPos;
  BringHome({"Thin_PerPos_Single_1", "Thin_PerPos_Single_2"});
  Bring("Thin_PerPos_Single_1", second);
  Frames(30);
  ExpectNear(At("Thin_PerPos_Single_1"), second);
  ExpectNear(At("Thin_PerPos_Single_2"), first);
  BringHome({"Thin_PerPos_Single_3", "Thin_PerPos_Single_4", "Fat_PerPos_1", "Fat_PerPos_2", "Block", "Coin_PerPos_1",
             "Coin_PerPos_2"});
  EXPECT_TRUE(ByTouch({"won"}));
}

struct SeaBed : AtDesk {
  SeaBed() : AtDesk("BubbleMatch") {}
};
TEST_F(SeaBed, AnsweredHintAcceptsNoSecondObject) {
  Bring("Crown", At("Bubble") + Vec(2, 0));  // the crown isn't wanted yet
  Node twin = level.Child("Crown");
  Bring("Anchor", At("Bubble") - Vec(2, 0));
  twin.SetName("Anchor");
  Press(twin.Position());
  Lift();
  Frames(60);
  EXPECT_TRUE(twin.IsShown());
  twin.SetName("Crown");
  EXPECT_TRUE(ByTouch({"drag Crown to Bubble", "gone Crown"}));
}

struct Gallery : AtDesk {
  Gallery() : AtDesk("PaintAdjust") { Frames(60); }
};
TEST_F(Gallery, FrameSnapsWhenNearlyUprightAndThenStays) {
  Node frame = level.Child("Sunflowers");
  ASSERT_TRUE(ByTouch({"turn Sunflowers -12", "wait 0.9"}));
  EXPECT_NEAR(frame.Angles().z, 5.25, 0.1);
  ASSERT_TRUE(ByTouch({"turn Sunflowers -1", "wait 0.3"}));
  Press(frame.Position() + Vec(1, 0));
  Move(frame.Position() + Vec(0, 1));
  EXPECT_NEAR(std::remainder(frame.Angles().z, 360), 0, 0.01);
}

}  // namespace
