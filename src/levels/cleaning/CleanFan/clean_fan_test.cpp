// Tests parts that are hardly moved, quick strokes, and a tool that is used too early.
#include "levels/toolkit/level_test.h"

namespace {

struct CleanFanLevel : InLevel {
  Node cleaner = level.Child("Cleaner"), sponge = level.Child("Sponge");
  const Vec axle = level.Child("Side").Position();

  CleanFanLevel() : InLevel("CleanFan") {}
  void TakeApart() {
    // All four parts can be grabbed at the same point, since only the one whose turn it is has an
    // enabled collider. The 70 frames let it fly out of view.
    for (int part = 0; part < 4; part++) Press(axle), Move(axle + Vec(3, 0)), Lift(), Frames(70);
  }

  // Three quick strokes over both grilles
  void Rub(Node tool, float middle, int pause = 65) {
    // Relative to the camera, because the parts are washed in the garden, away from the origin.
    const float x = MainCamera().Position().x + middle;
    Press(tool.Position());
    for (float side : {-2.5f, 0.f, 2.5f}) Move({x + side, 9}), Move({x + side, -8});
    Lift(), Frames(pause);
  }
  float Share(std::string_view layer) const { return level.Child(layer).Get<CoverageLayer>()->AlphaRatio(); }
};

TEST_F(CleanFanLevel, PartDraggedTooLittleGoesBack) {
  // 0.8 is within the limit of IsNearHome, so the part springs back and the next one stays locked.
  Press(axle), Move(axle + Vec(0.8, 0)), Lift(), Frames(30);
  ExpectNear(level.Child("Side").Position(), axle);
  EXPECT_FALSE(level.Child("Before").Get<Collider>()->IsEnabled());
}

TEST_F(CleanFanLevel, SpongeCleansNothingBeforeFoamAndGoesBack) {
  TakeApart();
  const Vec rest = sponge.Position();
  // -1.6 is the x at which both grilles lie in the view.
  Rub(sponge, -1.6);
  EXPECT_EQ(Share("After/Dirt"), 1);
  ExpectNear(sponge.Position(), rest);
}

TEST_F(CleanFanLevel, QuickSloppyRubbingCleansGrilles) {
  TakeApart(), Frames(30);
  // The strokes are off the grilles' middle, and the sponge follows only two frames later.
  Rub(cleaner, 0, 2);
  EXPECT_EQ(Share("After/Bubble"), 1);
  Rub(sponge, -1.6);
  for (auto layer : {"After/Dirt", "After/Bubble", "Before/Dirt", "Before/Bubble"}) EXPECT_EQ(Share(layer), 0) << layer;
}

TEST_F(CleanFanLevel, FlickRubsAllTheWayToItsEnd) {
  TakeApart(), Frames(30);
  Press(cleaner.Position());
  const float before = Share("After/Bubble");
  Flick(level.Child("After").Position()), Frames(2);
  // The foam must grow although the tool has already been let go and its paint is hidden.
  EXPECT_GT(Share("After/Bubble"), before + 0.2);
  EXPECT_FALSE(cleaner.Child("Paint").IsShown());
}

}  // namespace
