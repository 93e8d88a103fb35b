// Tests the rag that shakes as a hint, and screwing the bulb in.
#include "levels/toolkit/level_test.h"

namespace {

struct DustyLight : InLevel {
  Node bulb = level.Child("Light");

  // Lets the rag slide in and the wiping begin before a test touches anything.
  DustyLight() : InLevel("CleanLight") { Frames(90); }
  void WipeTheShade() {
    Press(level.Child("Rag").Position());
    for (float y : {3.5f, 4.5f, 5.5f, 6.5f}) Move({-3.5, y}), Move({3.5, y});
    Lift();
  }
};

TEST_F(DustyLight, RagShakesWhenAnythingElseIsTouchedFirst) {
  for (const char* other : {"Light", "Switch", "Dirt"}) {
    Press(level.Child(other).Position()), Frames(2);
    EXPECT_FALSE(Tween::Changing(level.Child("Rag")).empty()) << other;
    // Lets the shaking end, so that the next object has to cause its own.
    Lift(), Frames(90);
  }
}

TEST_F(DustyLight, BulbDroppedInSocketWhileRagLeavesStays) {
  const Vec socket(0.03, 2.8);
  WipeTheShade();
  // No frames pass after the wiping, so the bulb is picked up while the rag still slides out.
  Press(bulb.Position()), Move({0, 0}), Move(socket), Lift(), Frames(60);
  ExpectNear(bulb.Position(), socket);
}

struct CleanLightLevel : DustyLight {
  Node arrows = level.Child("Rotate");

  CleanLightLevel() {
    WipeTheShade(), Frames(40);
    // (0, 2) is about 0.8 from the socket, within the 1.3 allowed, so the bulb moves in by itself.
    Press(bulb.Position()), Move({0, 2}), Frames(10), Lift();
  }
  void Wiggle(int frames) {
    Press({0, -2});
    for (int i = 0; i < frames; i++) Move({i % 2 ? 0.f : 0.06f, -2});
    Lift();
  }
};

TEST_F(CleanLightLevel, ArrowsReappearDuringAPause) {
  Wiggle(60);
  // 60 moves raise the bulb by about 0.3, half of the thread.
  EXPECT_NEAR(bulb.Position().y, 3.1, 0.05);
  EXPECT_FALSE(arrows.IsShown());
  Frames(125);
  EXPECT_TRUE(arrows.IsShown());
}

TEST_F(CleanLightLevel, TheSwitchWorksOnlyWhenTheBulbIsTight) {
  for (bool isTight : {false, true}) {
    // At about 0.005 a move, the first round raises the bulb by 0.35 of 0.6. The second passes the
    // end, where the bulb must stop at 3.4.
    Wiggle(70);
    Press(level.Child("Switch").Position()), Lift();
    EXPECT_EQ(level.Child("End").IsShown(), isTight);
  }
  EXPECT_NEAR(bulb.Position().y, 3.4, 0.001);
}

}  // namespace
