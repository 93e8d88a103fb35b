// The pools under a careless hand.
#include "engine/assets/scene.h"
#include "levels/cleaning/careless_hand_test.h"
#include "levels/cleaning/step_recorder_test.h"

namespace {

struct Pool : Careless, testing::WithParamInterface<const char*> {
  const std::string scene = level.Name();
  Pool() : Careless(GetParam()) { StepRecorder::Begin(); }

  void Await(const char* name) {
    ASSERT_TRUE(Soon([=, this] { return Sees(name); })) << name << " doesn't come";
    Frames(40);
  }
  void Clean(const char* tool, float tip = 0) { Scribble(tool, {-3, -4.8f - tip, 6, 9.8}, 9, {1.25, 1.25}); }
};

TEST_P(Pool, OneZigzagWithEachToolIsEnoughAndTheStepsAreReported) {
  Node stranger = Thing("Stranger", {0, 0});
  Clean("Net");
  Await("Pump");
  EXPECT_EQ(stranger.Parent(), stage) << "only garbage is netted";
  stranger.Destroy();
  EXPECT_EQ(StepRecorder::steps, "clearRubbishes ");
  Tap("Pump");
  Await("PoolBrush");
  Clean("PoolBrush");
  Await("WaterGun");
  Clean("Nozzle", 1.25);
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

TEST_P(Pool, TheHoseComesFromACornerToTheFoamThatIsRubbed) {
  Json settings = Json::Object();
  settings["washPoolType"] = "ClearPool";
  GameController::ResetGameState();
  level = inside::CreateScene(scene, inside::Object::Must(stage), &settings)->Handle();
  level.Get<BaseController>()->Init();
  Await("WaterGun");
  Press(The("Nozzle").Position()), Move({-5, 6}), Lift(), Frames(10);
  const Vec foam(0.1, -0.3);
  Press(foam);
  for (int stroke = 0; stroke < 12; stroke++) Move(foam + Vec(stroke % 2 ? 0.3 : -0.3, 0)), Frames(2);
  EXPECT_LT(Length(level.Child("Nozzle/Bristles").Position() - foam), 1);
  Lift();
  level.Destroy();
}

INSTANTIATE_TEST_SUITE_P(All, Pool,
                         testing::Values("PoolCleaning", "PoolCleaning_Green", "PoolCleaning_Yellow",
                                         "PoolCleaning_Pink", "PoolCleaning_Lotus"));

}  // namespace
