// Tests delays and fades that end with a callback.
#include "stock/game/level_callbacks.h"

#include <gtest/gtest.h>

#include "engine/run/frames_test.h"
#include "engine/time.h"

namespace {

struct Fading : LevelCallbacks {
  using LevelCallbacks::DelayStartFunction, LevelCallbacks::DelayEndOfFrame, LevelCallbacks::Delay;
  using LevelCallbacks::DismissObjIEnumerator, LevelCallbacks::ShowObjIEnumerator;
  using LevelCallbacks::DismissObjIReallyEnumerator, LevelCallbacks::ShowObjAndWaitIEnumerator;
  void SelectFunction() override { hasBegun = true; }
  bool hasBegun = false;
};

TEST(LevelCallbacks, HalfAFadeTakesHalfTheTime) {
  Ref<Fading> level = Scene().Create("Level").Add<Fading>();
  Node in = level.Create("In"), out = level.Create("Out");
  in.SetAlpha(0.5), out.SetAlpha(0.5);
  int ended = 0;
  Callback<> count(level.operator->(), [&] { ended++; });
  engine::Run(level->ShowObjIEnumerator(in, count, 1s)), engine::Run(level->DismissObjIEnumerator(out, count, 1s));
  Frames(28);
  EXPECT_EQ(ended, 0);
  Frames(4);
  EXPECT_EQ(ended, 2);
  level.Destroy();
}

TEST(LevelCallbacks, DelayedCallbacksWaitForTheEndOfTheFrame) {
  Ref<Fading> level = Scene().Create("Level").Add<Fading>();
  int ended = 0;
  Callback<> count(level.operator->(), [&] { ended++; });
  engine::Run(level->DelayStartFunction());
  engine::Run(level->DelayEndOfFrame(count)), engine::Run(level->Delay(0.5s, count));
  EXPECT_FALSE(level->hasBegun || ended > 0);
  Frames(1);
  EXPECT_TRUE(level->hasBegun && ended == 1);
  Frames(32);
  EXPECT_EQ(ended, 2);
  level.Destroy();
}

TEST(LevelCallbacks, RealTimeFadesContinueWhileTheGameIsPaused) {
  Ref<Fading> level = Scene().Create("Level").Add<Fading>();
  Node out = level.Create("Out"), in = level.Create("In");
  in.SetAlpha(0);
  std::string ended;
  auto add = [&](const char* name) { return Callback<>(level.operator->(), [&ended, name] { ended += name; }); };
  SetClockRunning(false);
  engine::Run(level->DismissObjIReallyEnumerator(out, add("really "), 0.5s));
  engine::Run(level->ShowObjAndWaitIEnumerator(in, 0.5s, 2, add("shown ")));
  Frames(70);
  EXPECT_EQ(ended, "really ");
  SetClockRunning(true);
  Frames(70);
  EXPECT_EQ(ended, "really shown ");
  level.Destroy();
}

}  // namespace
