// The tick and the cross.
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Marking : OnStage {};

TEST_F(Marking, CrossCanBeClosedAndCheckMarkDisappearsByItself) {
  Node tick = stage.Create("Right"), cross = stage.Create("Wrong");
  auto marks = stage.Add<Marks>();
  Awaitable wobble = marks->PlayWrongAnimation();
  Frames(10);
  marks->CloseWrongAnimation();
  EXPECT_FALSE(cross.IsShown() || wobble.IsRunning());
  marks->PlayRightAnimation(), marks->CloseWrongAnimation();
  EXPECT_TRUE(tick.IsShown());
  Frames(125);
  EXPECT_FALSE(tick.IsShown());
}

TEST_F(Marking, MarksAreHiddenWhenLevelIsWon) {
  Node tick = stage.Create("Right");
  stage.Create("Wrong");
  stage.Add<Marks>()->PlayRightAnimation();
  Frames(10);
  EXPECT_TRUE(tick.IsShown());
  Send("Level_Won");
  EXPECT_FALSE(tick.IsShown());
}

TEST_F(Marking, WaitingForCheckMarkEndsEvenIfCrossReplacesIt) {
  stage.Create("Right"), stage.Create("Wrong");
  auto marks = stage.Add<Marks>();
  Awaitable wait = marks->PlayRightAnimation();
  Frames(60);
  marks->PlayWrongAnimation();
  Frames(55);
  EXPECT_TRUE(wait.IsRunning());
  Frames(10);
  EXPECT_FALSE(wait.IsRunning());
}

}  // namespace
