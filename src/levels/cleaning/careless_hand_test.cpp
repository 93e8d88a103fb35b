// Tests cleaning levels with strokes that are quick and not thorough.
#include "levels/cleaning/careless_hand_test.h"

#include "levels/cleaning/step_recorder_test.h"
#include "levels/toolkit/carry/tool.h"

namespace {

// Plays five cleaning levels with hasty strokes and checks that they still finish, and that tools
// behave when grabbed at awkward moments. Each level has a fixture, and those of the earphones and
// the phone also play the first steps in their constructors. Most strokes come from Scribble,
// which makes its whole zigzag and then waits for the tool to fly back. Tests that need a tool
// still in flight use RubOff or single presses instead.
struct Turtle : Careless {
  Turtle() : Careless("CleanSeaTurtle") {}
};

TEST_F(Turtle, OneZigzagWithEachToolCleansTurtle) {
  const Rect shell = The("Shell").Bounds();
  Scribble("Scraper", shell, 11);
  ASSERT_TRUE(Sees("Bubble"));
  Scribble("Cleaner", shell, 7);
  ASSERT_TRUE(Sees("BrushBubble"));
  Scribble("Brush", shell, 9);
  ASSERT_TRUE(Sees("Baby"));
  const Node glad = The("Glad");
  Scribble("Rag", The("Dirty").Bounds(), 9);
  EXPECT_TRUE(glad.IsShown());
}

TEST_F(Turtle, ToolOfFinishedStepWipesNothingOff) {
  const Rect shell = The("Shell").Bounds();
  Scribble("Scraper", shell, 11), Scribble("Cleaner", shell, 7);
  // Scribble makes all its strokes even if the step is done earlier, so the surplus ones cross the
  // layer of the next step. A ratio of exactly 1 shows that they took nothing off.
  EXPECT_EQ(The("Bubble").Get<CoverageLayer>()->AlphaRatio(), 1);
  Scribble("Brush", shell, 9);
  EXPECT_EQ(The("BrushBubble").Get<CoverageLayer>()->AlphaRatio(), 1);
}

TEST_F(Turtle, OnlyCurrentToolStaysWhereItIsDropped) {
  // The scraper belongs to the first step and stays 1.5 units aside. The rag's turn comes later,
  // so it must be back home within 40 frames.
  for (auto [name, stays] : {std::pair{"Scraper", true}, {"Rag", false}}) {
    const Vec home = The(name).Position(), aside = home + Vec(0, 1.5);
    Press(home), Move(aside), Lift(), Frames(40);
    ExpectNear(The(name).Position(), stays ? aside : home);
    EXPECT_FALSE(Sees("Wrong"));
  }
}

TEST_F(Turtle, WrongToolStaysAwayWhileFingerRemainsDown) {
  const Vec home = The("Rag").Position();
  Press(home), Move({0, 0}), Move({0, 2}), Frames(180);
  // The finger is still down at (0, 2), yet the rag must be home and the mark for a wrong tool
  // gone again.
  ExpectNear(The("Rag").Position(), home);
  EXPECT_FALSE(Sees("Wrong"));
}

TEST_F(Turtle, ToolDroppedOnAnotherLiesOnTop) {
  const Vec there = The("Brush").Position();
  Press(The("Scraper").Position()), Move(there), Lift(), Frames(40);
  // Both tools lie here now, so this press picks up whichever is on top.
  Press(there);
  EXPECT_TRUE(The("Scraper").Get<Tool>()->IsHeld());
}

struct Windows : Careless {
  Windows() : Careless("CleanWindows") {}
};

TEST_F(Windows, RestingThumbDoesNotBlockWiping) {
  const Ref<CoverageLayer> rain = The("Rain").Get<CoverageLayer>();
  Press({-4, -6}, 1), Frames(20);
  // Measured after the thumb has rested for a while, so that the difference comes from the other
  // finger's stroke.
  const float before = rain->AlphaRatio();
  Press({0, 0}), Move({0, 4}), Lift();
  EXPECT_LT(rain->AlphaRatio(), before - 0.02);
}

struct CrystalShoe : Careless {
  CrystalShoe() : Careless("CleanCrystalShoes") {}
  // How far a tool moves for each unit of the finger. Strokes are divided by it: to bring a tool
  // 2.5 units sideways, the finger moves 2.
  static constexpr Vec speed{1.25, 1};
  void Bring(const char* tool, const char* place) {
    const Vec start = The(tool).Position(), way = The(place).Position() - start;
    Press(start), Flick(start + Vec(way.x / speed.x, way.y));
  }
};

TEST_F(CrystalShoe, OneZigzagWithEachToolCleansShoe) {
  const Rect shoe = The("DirtyShoe").Bounds();
  Bring("FoamBottle", "FoamTip"), Frames(90);
  Scribble("FoamBrush", shoe, 9, speed);
  ASSERT_TRUE(Sees("GrayShoe"));
  Scribble("Shower", shoe, 9, speed), Frames(60);
  ASSERT_TRUE(Sees("PolishTray"));
  Bring("OilBottle", "OilTip"), Frames(90);
  Scribble("OilBrush", shoe, 9, speed);
  EXPECT_FALSE(Sees("GrayShoe"));
}

TEST_F(CrystalShoe, BottleCannotBePickedUpWhileItIsSqueezed) {
  Bring("FoamBottle", "FoamTip");
  const Vec there = The("FoamBottle").Position();
  Press(there), Move(there + Vec(0, 1)), Lift();
  // The bottle must ignore the drag, and the foam must still appear afterwards, so the attempt may
  // not break off the squeezing.
  ExpectNear(The("FoamBottle").Position(), there);
  Frames(90);
  EXPECT_TRUE(Sees("Foam"));
}

TEST_F(CrystalShoe, BrushGrabbedWhileReturningIsTilted) {
  const Node brush = The("FoamBrush");
  // Five frames after the lift, the brush is still on its way back when it is grabbed again.
  Press(brush.Position()), Move(brush.Position() + Vec(0, 3)), Frames(30), Lift(), Frames(5);
  Press(brush.Position()), Frames(60);
  EXPECT_NEAR(brush.Angles().z, 20, 0.1);
  const Vec at = brush.Position();
  Frames(10);
  // Standing still for 10 frames shows that the flight back no longer pulls at the brush.
  ExpectNear(brush.Position(), at);
}

struct Earphones : Careless {
  Earphones() : Careless("CleanEarphoneBox") {
    Scribble("CleanObj", The("Outside").Bounds(), 5);
    Frames(30);
  }

  // Rubs until the level takes the tool out of the hand.
  void RubOff(const char* name, Rect dirt) {
    const Ref<Tool> tool = The(name).Get<Tool>();
    // Goes over the area in rows 0.5 apart. Once the tool is no longer held, the inner loop makes
    // no more moves, and no frames pass after the lift, so the caller meets the tool while it
    // flies back.
    Press(tool.Position());
    for (float y = dirt.y; y < dirt.y + dirt.height; y += 0.5f)
      for (float x = 0; x <= dirt.width && tool->IsHeld(); x += 0.5f) Move({dirt.x + x, y});
    Lift();
  }
};

TEST_F(Earphones, OneZigzagCleansEachPartAndOnlyEarphonesComeOutByTap) {
  const Vec left = The("LeftEarphone").Position(), right = The("RightEarphone").Position();
  Tap("Lid"), Frames(60);
  ExpectNear(The("RightEarphone").Position(), right);
  Tap("LeftEarphone"), Frames(60), Tap("RightEarphone"), Frames(90);

  Rect inside = The("Rim").Bounds();
  // The rectangle grows upwards from the rim's lower edge, so that the zigzag also covers what
  // lies above the rim.
  inside.height *= 2;
  Scribble("CleanObj", inside, 11);
  Scribble("Brush", The("Wells").Bounds(), 5), Frames(60);
  ExpectNear(The("LeftEarphone").Position(), left + Vec(0, 2));
  // The earphones now hang 2 units above their old places, so the cloth has to rub there.
  Scribble("CleanObj", Rect::Around({0, left.y + 2}, {5.4, 3.8}), 4), Frames(120);
  ExpectNear(The("LeftEarphone").Position(), left - Vec(0, 4));
}

TEST_F(Earphones, BrushCannotBeGrabbedWhileItSlidesIn) {
  const Vec rest = The("Brush").Get<Tool>()->rest;
  Tap("LeftEarphone"), Frames(60), Tap("RightEarphone"), Frames(68);
  // After 68 frames the brush is still sliding in. If this press caught it, the move would carry
  // it away from its resting place.
  Press(The("Brush").Position()), Move({0, 0}), Lift();
  EXPECT_FALSE(Sees("Wrong"));
  Frames(60);
  ExpectNear(The("Brush").Position(), rest);
}

TEST_F(Earphones, BrushMayBeUsedWhileClothFliesBack) {
  Tap("LeftEarphone"), Frames(60), Tap("RightEarphone"), Frames(140);
  const Ref<Tool> cloth = The("CleanObj").Get<Tool>();
  RubOff("CleanObj", The("Open").Bounds());
  Press(The("Brush").Position()), Move({0, 0}), Frames(2);
  // Proves that the cloth was still in flight; otherwise the test would say nothing about using
  // both at once.
  EXPECT_GT(Length(cloth.Position() - cloth->rest), 1);
  EXPECT_FALSE(Sees("Wrong"));
}

TEST_F(Earphones, ClothTakenWhileBrushFliesBackStaysInHand) {
  Tap("LeftEarphone"), Frames(60), Tap("RightEarphone"), Frames(140);
  RubOff("CleanObj", The("Open").Bounds()), Frames(40);
  RubOff("Brush", The("Wells").Bounds());
  Press(The("CleanObj").Position()), Move({0, 0}), Frames(120);
  // By now the brush has landed, and its arrival must not have taken the cloth out of the hand.
  ExpectNear(The("CleanObj").Position(), {0, 0});
}

struct Phone : Careless {
  // Plays every step up to the bubbles, so the recorder must begin first to catch them all. The
  // roller moves 1.25 times as far as the finger and needn't be touched itself: the finger starts
  // at the origin, and a hair 2.5 units away takes a flick of 2.
  Phone() : Careless("MobilePhoneFilm") {
    StepRecorder::Begin();
    Frames(60);
    for (Node shard : The("Shards").Children()) Press(shard.Position()), Lift();
    Frames(160);
    Scribble("Cloth", The("Glass").Bounds(), 9);
    EXPECT_TRUE(Sees("Roller")) << "one zigzag wipes the prints off";
    for (Node hair : The("Hairs").Children()) Press({0, 0}), Flick((hair.Position() - The("Roller").Position()) / 1.25);
    Frames(70);
    Press({0, 0}), Flick({-1, 1.9}), Frames(70);
    Press({-2.5, -4}), Flick({2.5, 2}), Frames(150);
  }
};

TEST_F(Phone, PhoneStepsAreReportedAndFinishedGuidesStayHidden) {
  for (Node bubble : The("Bubbles").Children())
    for (int push = 0; push < 20 && bubble; push++) {
      const Vec start = bubble.Position();
      // Lifting before the press, not after the move, leaves the finger down after the last push,
      // which the check of the guide needs.
      Lift(), Press(start), Move({start.x < 0 ? -4.4f : 4.4f, start.y}), Frames(3);
    }
  Frames(200);
  EXPECT_FALSE(IsOpen("GraffitiGesture")) << "no guide should appear while the finger is still down";
  Lift(), Tap("Case"), Frames(3);
  EXPECT_EQ(StepRecorder::steps, "clickGlass wipePrint stickHair addFilm removeMask removeBubble showScreen ");
}

TEST_F(Phone, OneLongStrokePushesBubbleOut) {
  const Node bubble = The("qipao1");
  const Vec start = bubble.Position() - Vec(0.35, 0), edge(MainCamera()->View().x + 0.05f, start.y);
  Press(start);
  for (float fraction : {0.25f, 0.5f, 0.75f, 1.f}) Move(start + (edge - start) * fraction);
  Lift(), Frames(3);
  EXPECT_FALSE(bubble);
}

TEST_F(Phone, BubbleLagsBehindFingerAndNeverMovesBack) {
  const Node bubble = The("qipao1");
  const Vec start = bubble.Position();
  Press(start), Move(start + Vec(2, 0)), Move(start + Vec(1, 1)), Lift();
  // The bubble takes 0.3 of each finger movement. The first move of 2 gives 0.6 in x; the second
  // adds 0.3 in y, but its step back of 1 in x is ignored.
  ExpectNear(bubble.Position(), start + Vec(0.6, 0.3));

  EXPECT_FALSE(IsOpen("GraffitiGesture"));
  Frames(190);
  EXPECT_TRUE(IsOpen("GraffitiGesture"));
}

}  // namespace
