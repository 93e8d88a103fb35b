// Clips that play while a finger is held down.
#include "levels/toolkit/touch/held_clip.h"
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct HeldClips : OnStage {
  Ref<Puppet> cat = stage.Create("Cat").Add<Puppet>();
  Sequence drying = cat.Add<HeldClip>()->Play("dries", {.guide = Lasting([end = Tell("guide ")] { end(); })});
};

TEST_F(HeldClips, ClipRunsOnlyWhileHeldUntilFingerPullsDown) {
  Frames(90);
  Press({0, 0}), Move({0, 2}), Lift();
  Frames(90);
  EXPECT_TRUE(cat->Progress() > 0 && cat->Progress() < 0.2f);
  EXPECT_EQ(recorded, "");
  Press({0, 0}), Move({0, -2}), Lift();
  EXPECT_EQ(recorded, "guide ");
  Frames(90);
  EXPECT_FALSE(drying.IsRunning());
}

TEST_F(HeldClips, ClipStartsForAnEarlyFingerOnceItMoves) {
  drying.Stop(), cat->object.Get<HeldClip>()->Unload();
  Press({0, 0}), Frames(20);
  drying = cat->object.Get<HeldClip>()->Play("dries", {});
  Frames(30);
  EXPECT_EQ(cat->Progress(), 0);
  Move({1, 0}), Move({0, 1}), Move({0, 2});
  Frames(90);
  EXPECT_FALSE(drying.IsRunning());
}

TEST_F(HeldClips, ClipIgnoresPullOfThePreviousStroke) {
  Frames(1);
  Press({0, 5}), Move({0, 0}), Frames(90);
  EXPECT_FALSE(drying.IsRunning());
  drying = cat->object.Add<HeldClip>()->Play("dries", {.runsWhileHeld = false, .onPull = Tell("pulled ")});
  Frames(30);
  for (float y : {1, 2, 3}) Move({0, y});
  Frames(5);
  EXPECT_EQ(std::exchange(recorded, ""), "guide ");
  for (float y : {1, -1}) Move({0, y});
  Frames(5);
  EXPECT_EQ(recorded, "pulled ");
}

TEST_F(HeldClips, ClipContinuesWithTheRemainingFinger) {
  Frames(1);
  Press({0, 0}), Frames(20);
  Press({2, 0}, 1), Frames(5);
  LiftFinger(1), Frames(2);
  const float fraction = cat->Progress();
  Frames(5);
  EXPECT_GT(cat->Progress(), fraction);
  Lift(), Frames(1);
  const float left = cat->Progress();
  Frames(5);
  EXPECT_EQ(cat->Progress(), left);
}

TEST_F(HeldClips, FingerThatHeldAClipMayMoveTheNextTool) {
  Frames(1);
  Press({0, 0}), Move({0, 1}), Move({0, 2});
  Ref<Tool> towel = AddNode("Towel", {0, -4}).Add<Tool>();
  towel->isTakenAnywhere = true;
  Lasting current = towel->MakeCurrent();
  Frames(5), Move({1, 2}), Frames(30);
  EXPECT_GT(towel.Position().x, 0.9f);
}

TEST_F(HeldClips, FinishedClipDoesNotAffectTheNextClip) {
  Frames(1);
  Press({0, 0});
  Frames(90);
  EXPECT_EQ(recorded, "guide ");
  cat->Play("leaves");
  Lift();
  Frames(90);
  EXPECT_EQ(cat->Progress(), 1);
}

}  // namespace
