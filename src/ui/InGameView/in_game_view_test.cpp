// The overlay of a level: its clock, tools, messages and the space for the banner.
#include "ui/InGameView/in_game_view.h"

#include <gtest/gtest.h>

#include "data/remote_config.h"
#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "engine/time.h"
#include "engine/touch/fingers.h"
#include "game/services.h"
#include "play/game.h"
#include "play/script.h"
#include "play/stage.h"
#include "stock/ui/overlay_buttons.h"

namespace {

// Runs in a level with a time limit of 30 seconds.
class InGameViewTest : public testing::Test {
 protected:
  InGameViewTest() {
    inside::OpenPackage("resources");
    play::Levels();
    GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Jewelry", "levelTime": 30, "canRevive": true}]})");
    play::StartInCategory("CalmoGame", "Jewelry");
    view = ViewController::GetView<InGameView>("InGameView");
  }
  ~InGameViewTest() override {
    GameController::ResetGameState();
    LocalizationManager::ChooseLanguage("");
    Global::IsBannerActive = false;
    Global::SetRemoteConfig({});
    Wait(0.1s);
  }

  // Plays these script lines in the level. Returns an error, or "" if all went well.
  static std::string Play(const std::string& lines) {
    GameController::ResetGameState();
    play::Hand hand(NextFrameOfGame);
    return play::Play(play::ScriptFrom("category CalmoGame Jewelry\n" + lines, "lines"), hand);
  }

  std::string TextOf(const char* node) const { return play::TextOf(view.Child(node)); }
  bool IsShown(const char* node) const { return view.Child(node).IsShown(); }

  Ref<InGameView> view;
};

}  // namespace

TEST_F(InGameViewTest, ExtremeTimeRatiosDoNotEndTheLevelAtOnce) {
  QZVClient::QZVSwitcherConfig config;
  config.LevelTimeRatio = 1e30f;
  Global::SetRemoteConfig(config);
  view->StartCalmoCountdownAction();
  Wait(2s);
  EXPECT_FALSE(ViewController::FindView("TimeUpView"));
}

TEST_F(InGameViewTest, AnAdGivesMoreTimeAndGivingUpLosesTheLevel) {
  EXPECT_EQ(Play(R"(
      see ClockText "00:28"
      wait 20
      see ClockText "00:03"
      see TimeUpView
      see Seconds "+3s"
      wait 1
      tap Watch
      ad closed
      tap Watch
      ad watched
      gone TimeUpView
      see ClockText "00:02"
      see TimeUpView
      wait 1
      tap GiveUp
      see GameFailedView
      gone InGameView)"),
            "");
}

TEST_F(InGameViewTest, LevelCanStillBeWonUntilThePlayerGivesUp) {
  for (bool givesUp : {false, true}) {
    EXPECT_EQ(Play(givesUp ? "wait 27\nsee TimeUpView\nwait 1\ntap GiveUp" : "wait 27\nsee TimeUpView"), "");
    GameController::FinishGame();  // a move from before the time was up reaches the goal only now
    EXPECT_FALSE(ViewController::FindView("TimeUpView"));
    EXPECT_EQ(bool(ViewController::FindView("GameFailedView")), givesUp);
    EXPECT_EQ(bool(ViewController::FindView("PetGameCompletedView")), !givesUp);
  }
}

TEST_F(InGameViewTest, TimerOfAWonLevelStaysStoppedAfterAnAd) {
  ViewController::ShowView("FixFingerGuide");  // the win screen hides this screen, instead of InGameView
  GameController::FinishGame();
  {
    const Lasting ad = PauseGame();
    Wait(1s);
  }
  Wait(40s);
  EXPECT_FALSE(ViewController::FindView("TimeUpView"));
}

TEST_F(InGameViewTest, ALevelThatIsWonDuringTheAdIsNotSkipped) {
  for (bool isWon : {false, true}) {
    ASSERT_EQ(Play("tap Skip\nsee AdForm"), "");
    static bool isSkipped;
    isSkipped = false;
    ViewController::GetView<InGameView>("InGameView")->SetSkipLevelBtnCallback([] { isSkipped = true; });
    if (isWon) GameController::FinishGame();
    Wait(5s);
    EXPECT_NE(isSkipped, isWon);
  }
}

TEST_F(InGameViewTest, TimerStopsWhileTheGameIsPausedOrTheViewIsHidden) {
  Ref<Text> clock = view.Child("ClockText").Get<Text>();
  static Lasting standstill;
  struct {
    const char* what;
    void (*begin)();
    void (*end)();
  } const cases[] = {{"an ad or an album", [] { standstill = PauseGame(); }, [] { standstill.Stop(); }},
                     {"the level's end, which hides the view",
                      [] { ViewController::FindView("InGameView").Get<InGameView>()->Hide("Other"); }, [] {}}};
  for (auto& [what, begin, end] : cases) {
    Wait(1.1s);
    std::string before = clock->String();
    begin();
    Wait(5s);
    EXPECT_EQ(clock->String(), before) << what;
    end();
  }
  std::string before = clock->String();
  view->StartCalmoCountdown();
  Wait(2s);
  EXPECT_EQ(clock->String(), before) << "the timer must not run while the view is hidden";
}

TEST_F(InGameViewTest, ToolButtonsShowRemainingUsesAndLocks) {
  view->ShowUndoBtn(true);
  view->UpdateUndoCount(3);
  EXPECT_EQ(TextOf("Undo"), "3");
  view->UpdateUndoCount(0);
  EXPECT_EQ(TextOf("Undo"), "5");  // an ad adds five
  EXPECT_TRUE(IsShown("Undo/Video"));

  view->ShowHammerBtnAction(true);
  EXPECT_TRUE(IsShown("Hammer/Lock"));
  EXPECT_EQ(TextOf("Hammer/Lock"), "Level 2");
  EXPECT_FALSE(view.Child("Hammer").Get<Button>()->IsInteractive());
  view->SetHammerBtnEnable(true);
  EXPECT_FALSE(IsShown("Hammer/Lock"));
  EXPECT_TRUE(view.Child("Hammer").Get<Button>()->IsInteractive());

  LocalizationManager::ChooseLanguage("de");
  view->SetTapAwayRemainingSteps(1);
  EXPECT_EQ(TextOf("Moves"), "1 Zug");
  view->SetTapAwayRemainingSteps(0);
  EXPECT_EQ(TextOf("Moves"), "0 Züge");
  LocalizationManager::ChooseLanguage("fr");
  view->SetTapAwayRemainingSteps(0);
  EXPECT_EQ(TextOf("Moves"), "0 coup");
}

TEST_F(InGameViewTest, ReplayAndUndoButtonsCanSwapPositions) {
  view->ShowReplayBtn(true);
  view->ShowUndoBtn(true);
  Wait(0.1s);
  Node replay = view.Child("Tools/Replay"), undo = view.Child("Tools/Undo");
  Vec left = replay.Position(), right = undo.Position();
  EXPECT_LT(left.x, right.x);
  view->SwapUndoAndReplayPosition();
  Wait(0.1s);
  EXPECT_LT(undo.Position().x, replay.Position().x);
}

TEST_F(InGameViewTest, ReplayAndTipButtonsCanBeHidden) {
  ShowReplayWhiteBtn(view, true), view->ShowDotTipButton();
  EXPECT_TRUE(view->upperReplay.IsShown() && view->tip.IsShown());
  ShowReplayWhiteBtn(view, false), HideDotTipButton(view);
  EXPECT_FALSE(view->upperReplay.IsShown() || view->tip.IsShown());
}

TEST_F(InGameViewTest, ControlsMoveUpOnceForTheBanner) {
  Global::IsBannerActive = true;  // the banner appears before the claw machine's controls are created
  view->ShowCatchDollUI();
  Node grab = view.Child("Grab");
  const float raised = grab.LocalPosition().y;
  for (bool isShown : {true, false, false, true}) {
    Global::IsBannerActive = isShown;
    EXPECT_EQ(grab.LocalPosition().y, raised - (isShown ? 0 : 57));
  }
}

TEST_F(InGameViewTest, ShowsWhichTriesOfTheClawWereGood) {
  view->ShowCatchDollUI();
  for (int left : {3, 2, 1, 0, -1}) {
    view->SetCatchNum(left);
    view->SetCatchSuccess(left == 1);
  }
  EXPECT_TRUE(IsShown("Try1/Lost"));
  EXPECT_TRUE(IsShown("Try2/Won"));
  EXPECT_FALSE(IsShown("Try2/Lost"));
  EXPECT_TRUE(IsShown("Try3/Lost"));
}

TEST_F(InGameViewTest, StripBehindTheBannerIsShownOnlyWithTheBanner) {
  Node screen = ViewController::ShowTopView("BannerView", 100), strip = screen.Child("Strip");
  for (bool isShown : {false, true, false}) {
    Global::IsBannerActive = isShown;
    EXPECT_EQ(strip.IsShown(), isShown);
  }
  EXPECT_EQ(strip.Get<ScreenRect>()->Size().y, Global::BannerHeight());
  ViewController::CloseTopView(screen);
}
