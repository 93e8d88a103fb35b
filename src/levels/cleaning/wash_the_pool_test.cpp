// Tests the pools with strokes that are quick and not thorough.
#include "engine/assets/scene.h"
#include "levels/cleaning/careless_hand_test.h"
#include "levels/cleaning/step_recorder_test.h"

namespace {

// Runs each test once per pool scene, whose name is the parameter.
struct Pool : Careless, testing::WithParamInterface<const char*> {
  const std::string scene = level.Name();
  Pool() : Careless(GetParam()) { StepRecorder::Begin(); }

  void Await(const char* name, int frames = 40) {
    ASSERT_TRUE(Soon([=, this] { return Sees(name); })) << name << " doesn't come";
    Frames(frames);
  }
  // Points `level` to a fresh copy of the scene whose washPoolType is overridden, so that Play
  // skips the steps before `step`. The caller destroys it.
  void BeginWith(const char* step) {
    GameController::ResetGameState();
    Json settings = Json::Object();
    settings["washPoolType"] = step;
    level = inside::CreateScene(scene, inside::Object::Must(stage), &settings)->Handle();
    level.Get<BaseController>()->Init();
  }
  // `tip` moves the zigzag down: 1.25 for the nozzle puts its lower edge at -6.05 instead of -4.8.
  void Clean(const char* tool, float tip = 0) { Scribble(tool, {-3, -4.8f - tip, 6, 9.8}, 9, {1.25, 1.25}); }
};

TEST_P(Pool, OneZigzagWithEachToolCleansPoolAndStepsAreReported) {
  Node stranger = AddNode("Stranger", {0, 0});
  Clean("Net");
  Await("Pump", 20);  // the pump is still sliding in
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
  // With a hydrant, 1 + 0.5 + 3 + 0.2 + 0.5 = 5.2 s pass before addWater is reported, and the
  // frames must cover that.
  Frames(330);
  EXPECT_EQ(StepRecorder::steps, "clearRubbishes pumpWater washDirt addWater ");
  EXPECT_EQ(SoundMgr::StateOfLoop(), SoundMgr::LoopState::Silent);
}

TEST_P(Pool, PoolCanStartWithALaterStep) {
  for (auto [step, first] : {std::pair("PumpWater", "Pump"), {"ClearPool", "WaterGun"}}) {
    BeginWith(step);
    Await(first);
    EXPECT_FALSE(Sees("Net"));
    level.Destroy();
  }
}

TEST_P(Pool, ToyStaysWhereItIsDropped) {
  BeginWith("FillWater");
  const Node toy = level.Child("Toy1");
  // The lotus pond has no toys, so nothing is checked there.
  if (toy) {
    Await("Hydrant"), Tap("Hydrant"), Await("Toy1");
    const Vec place(-1.2, 1.5);
    Vec finger = toy.Position();
    Press(finger);
    // Steers by the toy's position, not the finger's: if the toy follows, each move halves the
    // gap.
    for (int i = 0; i < 20; i++) Move(finger += (place - toy.Position()) * 0.5f);
    Lift(), Frames(60);
    // Afloat drifts in steps of 0.2, so this limit catches even one step.
    EXPECT_LT(Length(toy.Position() - place), 0.1);
  }
  level.Destroy();
}

INSTANTIATE_TEST_SUITE_P(All, Pool,
                         testing::Values("PoolCleaning", "PoolCleaning_Green", "PoolCleaning_Yellow",
                                         "PoolCleaning_Pink", "PoolCleaning_Lotus"));

}  // namespace
