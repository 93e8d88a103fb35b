// What is laid over a level keeps clear of whoever has a face and of what has just changed, and of nothing else.
#include "game/sights.h"

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/run/frames_test.h"
#include "game/level.h"
#include "play/game.h"
#include "play/stage.h"

namespace {

TEST(SightsTest, FacesAndChangesCount) {
  inside::OpenPackage("resources");
  play::StartInCategory("CalmoGame", "SnackStorage");
  Frames(150);
  const Node level = GameController::CurrentGameObj(), snack = level.Child("Popcorn");
  Sights sights;
  sights.Look();
  EXPECT_GT(sights.HiddenBy(play::PlaceOf(level.Child("Hamster"))), 0.8f);
  EXPECT_LT(sights.HiddenBy(play::PlaceOf(snack)), 0.3f);

  snack.SetPosition(snack.Position() + Vec(0, 1));
  sights.Look();
  EXPECT_GT(sights.HiddenBy(play::PlaceOf(snack)), 0.55f);
  GameController::ResetGameState();
  Frames(1);
}

TEST(SightsTest, WavesOfASeaBehindAllDoNotCount) {
  inside::OpenPackage("resources");
  play::StartInCategory("CalmoGame", "Pop_4_e7ea96");
  Frames(60);
  Sights sights;
  Frames(90);
  sights.Look();
  const Rect screen = Screen();
  EXPECT_LT(sights.HiddenBy({0, screen.height * 0.9f, screen.width, screen.height * 0.1f}), 0.1f);
  GameController::ResetGameState();
  Frames(1);
}

}  // namespace
