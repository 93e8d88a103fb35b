// A film is peeled by a finger anywhere, once it is its turn.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frame.h"
#include "engine/touch/fingers.h"
#include "levels/toolkit/peel/flip.h"

namespace {

TEST(FlipScript, WaitsForItsTurn) {
  inside::OpenPackage("resources");
  Node scene = Scene().CreateFrom("Carpet");
  auto film = scene.Child("Rug").Add<FlipScript>();
  std::string heard;
  auto hear = [&](char what) { return Callback<>(film.operator->(), [&heard, what] { heard += what; }); };
  film->SetTouchDownAndTouchUpCallback(hear('d'), hear('u'));
  film->CancelTear(hear('c')), film->JMFlipAway(hear('a')), film->FinishedEyeTearJM(hear('f'));
  film->Speed = 3;

  auto peel = [](float pixels) {
    PressFinger(0, {60, 60});
    NextFrameOfGame();
    MoveFinger(0, {60, 60 + pixels});
    NextFrameOfGame();
    LiftFinger(0);
    for (int i = 0; i < 60; i++) NextFrameOfGame();
  };
  NextFrameOfGame();
  peel(900);
  EXPECT_EQ(heard, "");
  film->Init();
  NextFrameOfGame();
  peel(100);
  EXPECT_EQ(heard, "duc");
  peel(900);
  EXPECT_EQ(heard, "ducduaf");
  scene.Destroy();
}

}  // namespace
