// The pools under a careless hand.
#include "engine/assets/scene.h"
#include "levels/cleaning/step_recorder_test.h"
#include "levels/toolkit/level_test.h"

namespace {

struct Pool : InLevel, testing::WithParamInterface<const char*> {
  const std::string scene = level.Name();
  Pool() : InLevel(GetParam()) { StepRecorder::Begin(); }

  bool Sees(const char* name) const { return level.Child(name).IsShown(); }
  void Await(const char* name) {
    for (int frame = 0; frame < 600 && !Sees(name); frame++) Frames(1);
    ASSERT_TRUE(Sees(name)) << name << " doesn't come";
    Frames(40);
  }
  void Tap(const char* name) { Press(level.Child(name).Position()), Lift(); }

  // One zigzag from the top to the bottom, which turns before the walls
  void Scribble(const char* tool, float above = 0) {
    constexpr float toolSpeed = 1.25;
    const Vec start = level.Child(tool).Position() + Vec(0, above);
    Vec at = start;
    Press({0, 0});
    for (int turn = 0; turn <= 9; turn++) {
      const Vec goal(turn % 2 ? 2.5 : -2.5, 4.6f - float(turn));
      for (int step = 1; step <= 12; step++) Move((at + (goal - at) * (float(step) / 12) - start) / toolSpeed);
      at = goal;
    }
    Lift();
  }
};

TEST_P(Pool, OneZigzagWithEachToolIsEnoughAndTheStepsAreReported) {
  Node stranger = Thing("Stranger", {0, 0});
  Scribble("Net");
  Await("Pump");
  EXPECT_EQ(stranger.Parent(), stage) << "only garbage is netted";
  stranger.Destroy();
  EXPECT_EQ(StepRecorder::steps, "clearRubbishes ");
  Tap("Pump");
  Await("PoolBrush");
  Scribble("PoolBrush");
  Await("WaterGun");
  Scribble("Nozzle", 1.25);
  const char* spring = level.Child("Hydrant") ? "Hydrant" : "FrogHead";
  Await(spring);
  Tap(spring);
  Frames(330);
  EXPECT_EQ(StepRecorder::steps, "clearRubbishes pumpWater washDirt addWater ");
  EXPECT_EQ(SoundMgr::StateOfLoop(), SoundMgr::LoopState::Silent);
}

TEST_P(Pool, ItCanBeginWithALaterStep) {
  GameController::ResetGameState();
  for (auto [step, first] : {std::pair("PumpWater", "Pump"), {"ClearPool", "WaterGun"}}) {
    Json settings = Json::Object();
    settings["washPoolType"] = step;
    level = inside::CreateScene(scene, inside::Object::Must(stage), &settings)->Handle();
    level.Get<BaseController>()->Init();
    Await(first);
    EXPECT_FALSE(Sees("Net"));
    level.Destroy();
  }
}

INSTANTIATE_TEST_SUITE_P(All, Pool,
                         testing::Values("PoolCleaning", "PoolCleaning_Green", "PoolCleaning_Yellow",
                                         "PoolCleaning_Pink", "PoolCleaning_Lotus"));

}  // namespace
