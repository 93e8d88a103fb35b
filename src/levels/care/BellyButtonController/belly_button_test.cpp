// Tests how the tools of the three guests respond to fingers.
#include "engine/objects/object.h"
#include "levels/care/BellyButtonController/belly_tools.h"
#include "levels/care/face_model.h"
#include "levels/toolkit/level_test.h"

namespace {

struct BellyLevel : InLevel {
  using InLevel::InLevel;
  static bool IsGuided() { return IsOpen("FixFingerGuide"); }
  static bool IsLooping() { return SoundMgr::StateOfLoop() == SoundMgr::LoopState::Held; }
  // Returns where to drag the tool's middle to, so that the tool arrives at `place`.
  static Vec Bringing(Node tool, Vec place) {
    Vec way = place - tool.Position();
    return tool.Bounds().Centre() + Vec(way.x / GameData::toolMoveXSpeed, way.y);
  }
  void Hold(Node tool) { Press(tool.Bounds().Centre()); }
};

struct PigletLevel : BellyLevel {
  PigletLevel() : BellyLevel("BellyButtonSpreadWax") {}
  Ref<HTFingerDragScript> glove = level.Child("Finger").Get<HTFingerDragScript>();
};

TEST_F(PigletLevel, GloveMovesFasterSidewaysAndIgnoresRestingFinger) {
  Press({1.66, -2.13}), Move({0.86, -1.13});
  ExpectNear(glove.Position(), {0.66, -1.13});
  Press({1, 1}, 1), Move({0.86, -2.13});
  ExpectNear(glove.Position(), {0.66, -2.13});
}

TEST_F(PigletLevel, GloveReportsArrivalAndMovement) {
  glove->Init(Tell("moved "), Tell("there "));
  Frames(30);
  EXPECT_EQ(recorded, "");
  Frames(15);
  EXPECT_EQ(recorded, "there ");
  Press({0, 0}), Move({-0.8, 1});
  EXPECT_TRUE(recorded.starts_with("there moved "));
}

TEST_F(PigletLevel, LevelContinuesIfDrawingHasNoOutline) {
  PlayAgain(0);
  level.Child("Body").Get<BellyButtonModelInfoScript>()->svgHelper.duQiModel->svgPathList.clear();
  EXPECT_TRUE(Soon(IsGuided));
}

struct HippoLevel : BellyLevel {
  HippoLevel() : BellyLevel("BellyButtonBlain") { Frames(30); }
  Node needle = level.Child("Needle"), pimples = level.Child("Pimples");
  bool HasPopped(int pimple) const { return !pimples.Child(pimple).Child("Pearl").IsShown(); }
  int Circles() const {
    return int(std::ranges::count(level.Child("Lines").Children(), "Marker", [](Node line) { return line.Name(); }));
  }
  void FlickTo(int pimple) { Hold(needle), Flick(Bringing(needle, pimples.Child(pimple).Position())); }
};

TEST_F(HippoLevel, NeedleStaysAtPimpleUntilItPops) {
  FlickTo(0), Frames(40);
  Press({0, 0}), Move({1, 1}), Lift();
  EXPECT_EQ(Circles(), 3);
  ASSERT_TRUE(Soon([&] { return HasPopped(0); }));
  ExpectNear(needle.Position(), {-0.761, -1.342});
}

TEST_F(HippoLevel, TappedPimplesPopInTapOrder) {
  for (int i : {3, 1, 2, 0}) Press(pimples.Child(i).Position()), Frames(3), Lift(), Frames(3);
  ASSERT_TRUE(Soon([&] { return HasPopped(3); }));
  EXPECT_FALSE(HasPopped(0));
  Frames(240);
  EXPECT_TRUE(HasPopped(1) && HasPopped(2));
  EXPECT_TRUE(Soon([&] { return level.Child("Pad").IsShown(); }));
}

TEST_F(HippoLevel, NeedlePassesOtherPimplesWithoutPoppingThem) {
  const Vec beside = pimples.Child(3).Position() + Vec(0, 0.3), aim = pimples.Child(2).Position() + Vec(0, 0.3);
  Hold(needle), Move(Bringing(needle, beside)), Frames(2), Move(Bringing(needle, aim)), Frames(15), Lift();
  EXPECT_TRUE(Soon([&] { return HasPopped(2); }));
  EXPECT_FALSE(HasPopped(3));
}

TEST_F(HippoLevel, NeedleRemembersPimplesChosenWhileItIsBusy) {
  Hold(needle), Move(Bringing(needle, pimples.Child(0).Position())), Frames(30);
  Move(Bringing(needle, pimples.Child(2).Position())), Lift();
  Hold(needle), Move(Bringing(needle, pimples.Child(3).Position())), Lift();  // a second drag while the needle is busy
  EXPECT_TRUE(Soon([&] { return HasPopped(2) && HasPopped(3); }));
}

TEST_F(HippoLevel, PadIsStainedByWhatItWipesOff) {
  for (int i = 0; i < 4; i++) FlickTo(i), Frames(120);
  ASSERT_TRUE(Soon(IsGuided));
  auto pad = level.Child("Pad").Get<UnderarmCleanNongController>();
  EXPECT_FALSE(pad.Child("Stain").IsShown());
  Hold(pad), Move(Bringing(pad, pimples.Child(2).Position()));
  float left = level.Child("Pus").Get<CoverageLayer>()->AlphaRatio();
  EXPECT_LT(left, 0.9);
  EXPECT_FLOAT_EQ(inside::Object::Of(pad.Child("Stain"))->alpha, 1 - left);
  EXPECT_FALSE(pad.Child("RosyStain").IsShown());

  pad->isXueShui = true;
  Move({-1, 1.5});
  EXPECT_TRUE(pad.Child("RosyStain").IsShown());
}

struct BearLevel : BellyLevel {
  BearLevel() : BellyLevel("BellyButtonCream") {
    Hold(level.Child("Tube")), Flick(Bringing(level.Child("Tube"), {-0.217, -1.214}));
    EXPECT_TRUE(Soon([&] { return swab.IsShown(); }));
    Frames(60);
  }
  Node swab = level.Child("Swab");
  Ref<CoverageLayer> cream = level.Child("Cream").Get<CoverageLayer>();
};

TEST_F(BearLevel, DrySwabSpreadsNoCream) {
  Hold(swab), Move(Bringing(swab, cream.Position() + Vec(0.55, 0)));
  EXPECT_EQ(cream->AlphaCount(), 0);
  EXPECT_FALSE(IsLooping());
  EXPECT_FALSE(IsGuided());
}

TEST_F(BearLevel, DippedSwabPlaysOneSoundPerStroke) {
  Hold(swab), Move(Bringing(swab, cream.Position())), Frames(2);
  EXPECT_TRUE(IsGuided());
  Move(Bringing(swab, cream.Position() + Vec(0.1, 0)));
  EXPECT_TRUE(Hears("foam"));
  EXPECT_FALSE(IsLooping());
}

}  // namespace
