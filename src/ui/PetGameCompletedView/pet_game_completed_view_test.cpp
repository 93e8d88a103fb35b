// Tests the screen after a won level: the player gets coins and eggs exactly once, whatever buttons they tap and
// whether or not an ad is shown.
#include <gtest/gtest.h>

#include "data/global.h"
#include "data/pet_data.h"
#include "data/translations.h"
#include "data/user_data.h"
#include "engine/assets/package.h"
#include "engine/assets/scene.h"
#include "engine/camera.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "game/services.h"
#include "game/start.h"
#include "game/view.h"
#include "play/game.h"
#include "play/stage.h"
#include "play/tap_test.h"

namespace {

class CompletedTest : public testing::Test {
 protected:
  CompletedTest() {
    inside::OpenPackage("resources");
    play::Levels();
  }
  ~CompletedTest() override {
    GameController::ResetGameState();
    Global::SetRemoteConfig({});
    GameData::UserPetInfo() = {};
    UserData::SetHatchBeginTime("");
    Wait(0.1s);
  }

  static void Tap(const char* node) { play::Tap(play::Find(node), 3); }
  static bool IsShown(const char* node) {
    Node found = play::Find(node);
    return found && found.IsShown();
  }
};

}  // namespace

TEST_F(CompletedTest, CoinsArePaidOnce) {
  play::StartInCategory("CalmoGame", "LightOn");
  int before = UserData::Money;
  GameController::FinishGame("");
  Wait(1.6s);
  Tap("PetGameCompletedView/Next");  // does nothing yet, because the progress towards the egg hasn't been shown
  EXPECT_EQ(UserData::Money, before);
  Wait(0.4s);
  for (const char* button : {"Next", "Next", "Replay", "Home"}) Tap(button);
  EXPECT_EQ(UserData::Money, before + 20);
  Wait(4s);
  EXPECT_FALSE(IsShown("PetGameCompletedView"));
  EXPECT_NE(GameController::CurrentLevelId(), "LightOn");
  EXPECT_EQ(UserData::Money, before + 20);
}

TEST_F(CompletedTest, TestGamesGiveNoCoinsAndNoEggProgress) {
  play::StartInCategory("CalmoGame", "LightOn");
  GameController::SetTestGame(true);
  const int coins = UserData::Money, levels = UserData::GetGainEggRemainLevelNum();
  GameController::FinishGame("");
  Wait(2.1s);
  EXPECT_FALSE(IsShown("PetGameCompletedView/Reward") || IsShown("PetGameCompletedView/EggProgress"));
  Tap("PetGameCompletedView/Home");
  GameController::SetTestGame(false);
  EXPECT_EQ(UserData::Money, coins);
  EXPECT_EQ(UserData::GetGainEggRemainLevelNum(), levels);
}

TEST_F(CompletedTest, WinScreenLeavesTheLevelVisible) {
  const Rect usual = Screen();
  for (Vec size : {Vec(1125, 2436), Vec(1536, 2048)}) {
    SetScreen(int(size.x), int(size.y));
    play::StartInCategory("CalmoGame", "LightOn");
    ViewController::ShowView("FixFingerGuide");  // a screen between InGameView and the win screen
    GameController::FinishGame("");
    Wait(0.95s);
    EXPECT_FALSE(IsShown("InGameView"));
    Tap("PetGameCompletedView/Home");  // the button isn't visible yet
    EXPECT_TRUE(IsShown("PetGameCompletedView"));
    Wait(2s);
    EXPECT_FALSE(IsShown("ClaimEgg"));
    const Rect picture{0, 0.25f * size.y, size.x, 0.64f * size.y};
    for (Node part : play::Find("PetGameCompletedView/Root").Children())
      if (part.IsShown())
        EXPECT_EQ(picture.OverlapArea(play::ScreenRectOf(part)), 0) << part.Name() << " on " << size.x;
  }
  SetScreen(int(usual.width), int(usual.height));
}

// The headline and the badge must fit between the buttons, also with long words, and with the larger headline that is
// used without an egg panel.
TEST_F(CompletedTest, HeadlineFitsBetweenThePetButtonAndTheCoins) {
  const Rect usual = Screen();
  SetTranslator([](const std::string& text) { return Translate(text); });
  for (Vec size : {Vec(1080, 2400), Vec(1080, 1920), Vec(1536, 2048)})
    for (const char* language : {"", "de"})
      for (bool hasAllEggs : {false, true}) {
        SCOPED_TRACE(std::to_string(size.x) + " " + language + (hasAllEggs ? " without an egg" : ""));
        SetScreen(int(size.x), int(size.y));
        GameLauncher::ClassifyScreen();
        LocalizationManager::ChooseLanguage(language);
        GameData::AddPetInfo({.ID = "Capybara", .IsHatchOver = true});
        UserData::SetLastEggID(hasAllEggs ? GameData::EggInfos().back().EggID : "Capybara");
        play::StartInCategory("CalmoGame", "LightOn");
        GameController::FinishGame("");
        Wait(2.2s);
        EXPECT_EQ(IsShown("EggProgress"), !hasAllEggs);
        const char* row[] = {"PetsNew/PetFigure", "Headline", "Like", "PetGameCompletedView/Coins/Icon"};
        for (size_t i = 1; i < std::size(row); i++) {
          const Rect left = play::ScreenRectOf(play::Find(row[i - 1])), right = play::ScreenRectOf(play::Find(row[i]));
          EXPECT_LT(left.x + left.width, right.x) << row[i - 1] << " and " << row[i];
        }
      }
  SetTranslator(nullptr);
  LocalizationManager::ChooseLanguage("");
  UserData::SetLastEggID("");
  SetScreen(int(usual.width), int(usual.height));
  GameLauncher::ClassifyScreen();
}

TEST_F(CompletedTest, FinishedLevelsReceiveNoTouches) {
  play::StartInCategory("CalmoGame", "LightOn");
  Wait(0.1s);
  const Vec middle = Screen().Centre();
  PressFinger(0, middle);
  Wait(0.1s);
  EXPECT_EQ(Fingers().size(), 1u);
  GameController::FinishGame("");
  PressFinger(1, middle + Vec(50, 0));
  for (int frame = 0; frame < 20; frame++) {
    MoveFinger(0, middle + Vec(0, 10.f * float(frame)));
    Wait(0.017s);
    EXPECT_TRUE(Fingers().empty());
  }
  LiftAllFingers();
}

TEST_F(CompletedTest, CoinCounterUpdatesOnCoinEvents) {
  play::StartInCategory("CalmoGame", "LightOn");
  GameController::FinishGame("");
  Wait(2.1s);
  UserData::Money = 140;
  Send("Event_UpdateCoin");
  EXPECT_EQ(play::TextOf(play::Find("PetGameCompletedView/CoinText")), "140");
}

TEST_F(CompletedTest, RatingDialogOpensOnlyOnce) {
  QZVClient::QZVSwitcherConfig config;
  config.RateShowingLevel = 1;
  Global::SetRemoteConfig(config);
  for (bool isAsked : {true, false}) {
    play::StartInCategory("CalmoGame", "LightOn");
    GameController::FinishGame("");
    Wait(1.6s);
    EXPECT_EQ(IsShown("RateDialog"), isAsked);
  }
}

TEST_F(CompletedTest, ReplayButtonStaysOffScreenUntilItSlidesIn) {
  struct Case {
    int width, height;
    float stillAt;
    bool isSeen;
  };
  const Rect usual = Screen();
  for (Case c : {Case{1125, 2436, 0.9f, false}, {1536, 2048, 0.9f, false}, {1536, 2048, 1.7f, true}}) {
    SetScreen(c.width, c.height);
    Json words = Json::Object();
    words["stillAt"] = c.stillAt;
    Ref<View> view =
        inside::CreateScene("PetGameCompletedView", inside::Object::Must(Scene()), &words)->Handle().Get<View>();
    view->Show();
    Wait(1.4s);
    Node replay = view.Child("Replay");
    Vec rightEdge = replay.Parent().ToWorld(replay.LocalPosition() + Vec(110, 0));
    EXPECT_EQ(CameraNamed("UICamera")->ToScreen(rightEdge).x > 0, c.isSeen) << c.width << " at " << c.stillAt;
    view.Destroy();
    Wait(0.1s);
  }
  SetScreen(int(usual.width), int(usual.height));
}

TEST_F(CompletedTest, AdPlaysAtTheTapOrAfterTheAnimation) {
  for (bool comesByItself : {false, true}) {
    play::StartInCategory("CalmoGame", "LightOn");
    QZVClient::QZVSwitcherConfig config;
    config.CalmoCategoryNoAdsBeforeLevelN = 0;
    config.IsOpenPlayAdsMoreThanSeconds = true;
    config.CompleteViewPlayAdsAfterAnimation = comesByItself;
    Global::SetRemoteConfig(config);
    GameController::LastLevelPlayAds = 0;
    GameController::FinishGame("");
    Wait(2.2s);
    EXPECT_EQ(GameController::LastLevelPlayAds, comesByItself);
    Tap("PetGameCompletedView/Next");
    EXPECT_EQ(GameController::LastLevelPlayAds, 1)
        << "the ad must be chosen at the tap, while the coins are still flying";
    Wait(4s);
    EXPECT_EQ(GameController::CurrentLevelIndex(), 2);
  }
}

TEST_F(CompletedTest, EggDialogCanOpenAfterTheAd) {
  play::StartInCategory("CalmoGame", "FridgeTearSticker");
  QZVClient::QZVSwitcherConfig config;
  config.ShowClaimEggViewAfterAds = true;
  UserData::HasShownRate = true;  // or the rating dialog might open first
  Global::SetRemoteConfig(config);
  UserData::SetGainEggNeedLevelNum(5);
  UserData::SetGainEggRemainLevelNum(1);
  GameController::FinishGame("");
  Wait(1.75s);
  float fill = play::Find("EggProgress/Fill").Get<Image>()->Fill();
  EXPECT_TRUE(fill > 0.81f && fill < 0.99f) << "the bar must be filling from 4/5 to 5/5: " << fill;
  Wait(1.25s);
  EXPECT_FALSE(IsShown("ClaimEgg"));
  EXPECT_FALSE(IsShown("PetsNew")) << "the pet button must be hidden until the first egg is claimed";
  Tap("PetGameCompletedView/Next");
  Wait(4s);
  EXPECT_TRUE(IsShown("ClaimEgg"));
  Tap("Claim");
  Wait(2s);
  EXPECT_TRUE(IsShown("PetsView"));
}
