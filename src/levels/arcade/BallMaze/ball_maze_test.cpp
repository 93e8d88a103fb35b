#include "engine/geometry.h"
#include "engine/time.h"
#include "levels/toolkit/level_test.h"

namespace {

struct BallMazeLevel : InLevel {
  BallMazeLevel() : InLevel("BallMaze") {}
  Node maze = level.Child("Maze");
  Vec Around(float degrees) const {
    return TurnedAbout(maze.Position() + Vec(3, 0), maze.Position(), {0, 0, 1}, degrees);
  }
};

TEST_F(BallMazeLevel, MazeTurnsWithFirstFingerOnly) {
  Press(Around(20)), Press(Around(200), 1), Move(Around(150), 1), Flick(Around(110)), Frames(150);
  EXPECT_NEAR(maze.Angles().z, 90, 0.5);
}

TEST_F(BallMazeLevel, BallsStayInMazeWhenItIsTurnedWildly) {
  Press(Around(0));
  for (int frame = 0; frame < 400 && level; frame++) {
    Move(Around(400 * std::sin(frame * 0.04f)));
    if (!level) break;
    for (Node ball : level.Child("BallRoot").Children()) {
      const Vec place = ball.Position();
      ASSERT_TRUE(Length(place - maze.Position()) < 4.8 || (std::abs(place.x) < 1.2 && place.y > -8.3)) << frame;
    }
  }
}

TEST_F(BallMazeLevel, PhysicsStepIsResetWhenLevelEnds) {
  EXPECT_EQ(PhysicsStep(), Seconds(0.005));
  level.Destroy(), Frames(1);
  EXPECT_EQ(PhysicsStep(), Seconds(0.02));
}

}  // namespace
