// Winning a level with FinishAfter.
#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/bodies/bodies.h"
#include "engine/body.h"
#include "engine/objects/object.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "game/level.h"
#include "play/game.h"
#include "play/stage.h"

namespace {

struct Winning : BaseController {
  using BaseController::FinishAfter;
};

TEST(Level, TimerStopsDuringTheWinAnimation) {
  inside::OpenPackage("resources");
  play::Levels();
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Jewelry", "levelTime": 3}]})");
  auto isWon = [] { return bool(ViewController::FindView("PetGameCompletedView")); };
  for (bool hasShow : {false, true}) {
    play::StartInCategory("CalmoGame", "Jewelry");
    Ref<Winning> level = GameController::CurrentGameObj().Create("Lid").Add<Winning>();
    engine::Run(hasShow ? level->FinishAfter(level.MoveTo({.y = 1}, 5s)) : level->FinishAfter(0s));
    EXPECT_EQ(isWon(), !hasShow);
    Frames(4 * 60);
    EXPECT_FALSE(ViewController::FindView("TimeUpView"));
    Frames(2 * 60);
    EXPECT_TRUE(isWon());
    GameController::ResetGameState();
    Frames(1);
  }
}

TEST(Level, EndAnimationPlaysBehindTheCompletionScreen) {
  inside::OpenPackage("resources");
  play::StartInCategory("CalmoGame", "Jewelry");
  const Ref<Puppet> picture = GameController::CurrentGameObj().CreateFrom("Capybara").Child("Capybara").Get<Puppet>();
  engine::Run(picture.Add<Winning>()->FinishAfter(0s));
  EXPECT_TRUE(ViewController::FindView("PetGameCompletedView"));
  Frames(60);
  EXPECT_EQ(picture->Clip(), "ends");
  EXPECT_GT(picture->Progress(), 0.2f);
  GameController::ResetGameState();
  Frames(1);
}

TEST(Level, CannotBeLeftOnceItIsWon) {
  inside::OpenPackage("resources");
  play::StartInCategory("CalmoGame", "Jewelry");
  Frames(2);
  for (bool isWon : {false, true}) {
    if (isWon) engine::Run(GameController::CurrentGameObj().Create("Lid").Add<Winning>()->FinishAfter(5s));
    PressFinger(0, play::ScreenRectOf(ViewController::FindView("InGameView").Child("Back")).Centre());
    Frames(2);
    LiftFinger(0);
    Frames(2);
    EXPECT_EQ(bool(ViewController::FindView("GameSettingView")), !isWon);
    ViewController::CloseView("GameSettingView");
  }
  GameController::ResetGameState();
  Frames(1);
}

TEST(Level, WinningClosesTheTimeUpScreen) {
  inside::OpenPackage("resources");
  play::Levels();
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Jewelry", "levelTime": 3, "canRevive": true}]})");
  play::StartInCategory("CalmoGame", "Jewelry");
  for (int i = 0; i < 5 * 60 && !ViewController::FindView("TimeUpView"); i++) Frames(1);
  ASSERT_TRUE(ViewController::FindView("TimeUpView"));
  engine::Run(GameController::CurrentGameObj().Create("Lid").Add<Winning>()->FinishAfter(3s));
  EXPECT_FALSE(ViewController::FindView("TimeUpView"));
  Frames(4 * 60);
  EXPECT_TRUE(ViewController::FindView("PetGameCompletedView"));
  GameController::ResetGameState();
  Frames(1);
}

TEST(Level, CompletionWaitsUntilTheSettingsAreClosed) {
  inside::OpenPackage("resources");
  play::StartInCategory("CalmoGame", "Jewelry");
  Frames(2);
  const Node settings = ViewController::ShowView("GameSettingView");
  engine::Run(GameController::CurrentGameObj().Create("Lid").Add<Winning>()->FinishAfter(0s));
  Frames(60);
  EXPECT_FALSE(ViewController::FindView("PetGameCompletedView"));
  PressFinger(0, play::ScreenRectOf(settings.Child("Close")).Centre());
  Frames(2);
  LiftFinger(0);
  Frames(60);
  EXPECT_TRUE(ViewController::FindView("PetGameCompletedView"));
  GameController::ResetGameState();
  Frames(1);
}

TEST(Level, ResetRestoresCollisionsBetweenLayers) {
  inside::OpenPackage("resources");
  play::Start("Jewelry");
  IgnoreCollisions("Default", "Default");
  GameController::ResetGameState();
  const inside::Object& scene = inside::Object::Must(Scene());
  EXPECT_FALSE(inside::IgnoreEachOther(scene, scene));
}

}  // namespace
