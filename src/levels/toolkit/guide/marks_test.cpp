// The tick and the cross.
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Marking : OnStage {};

TEST_F(Marking, TheCrossIsTakenBackAndTheTickGoesByItself) {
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

}  // namespace
