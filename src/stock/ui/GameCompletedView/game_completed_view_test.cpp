// Tests the earlier screen after a won level: each category's decoration, the button "Next", and the space for the
// banner.
#include "engine/assets/package.h"
#include "engine/messages.h"
#include "game/services.h"
#include "game/view.h"
#include "play/game.h"
#include "play/script_test.h"
#include "play/stage.h"

namespace {

using play::ByTouch, play::Hand;

// The package has to be open before the category starts. The destructor resets the game's state,
// so that a category set by one test doesn't reach the next.
struct EarlierCompletedTest : testing::Test {
  EarlierCompletedTest() {
    inside::OpenPackage("resources");
    play::StartInCategory("CalmoGame", "LightOn");
  }
  ~EarlierCompletedTest() override { GameController::ResetGameState(); }
};

TEST_F(EarlierCompletedTest, EachCategoryHasItsDecoration) {
  using enum GameCategoryEnum;
  // Expected parts stand in the order of the inner loop, each followed by a space. CalmoGame and
  // Domino stand for the categories without a decoration of their own.
  const std::pair<GameCategoryEnum, const char*> cases[] = {
      {CalmoGame, "Bg Frame "}, {Domino, "Bg Frame "},      {PolySphere, "WellDone "},
      {OneLine, "Headline "},   {RiseUp, "Headline Like "}, {Jigsaw, "JigsawFrame WellDone "}};
  for (auto [kind, expected] : cases) {
    GameData::GameCategory category;
    category.gameCategoryEnumName = kind;
    // The screen reads the category when it is created, so this has to come before ShowView.
    GameController::SetCurrentCategory(category);
    Node screen = ViewController::ShowView("GameCompletedView");
    std::string shown;
    for (std::string part : {"Bg", "Frame", "JigsawFrame", "WellDone", "Headline", "Like"})
      if (screen.Child(part).IsShown()) shown += part + " ";
    EXPECT_EQ(shown, expected);
    ViewController::CloseView(screen);
  }
}

TEST_F(EarlierCompletedTest, NextButtonWorksAfterTheEntranceAndGivesNoCoins) {
  // Read before the level is completed, so that coins given by the completion itself would be
  // noticed as well.
  int money = UserData::Money;
  GameController::OnGameCompleted();
  Node screen = ViewController::ShowView("GameCompletedView");
  Hand hand([] { NextFrameOfGame(); });
  // At 1.4 s the entrance, which lasts until 1.5 s, is still running. This early press must not
  // close the screen; the tap after the second wait must.
  hand.Wait(1.4s);
  hand.Press(play::ScreenPointOf(screen.Child("Next")));
  hand.Lift();
  hand.Wait(1.5s);
  ASSERT_TRUE(screen);
  ASSERT_TRUE(ByTouch({"tap GameCompletedView/Next", "gone GameCompletedView"}));
  EXPECT_EQ(GameController::CurrentLevelIndex(), 2);
  EXPECT_EQ(UserData::Money, money);
}

TEST_F(EarlierCompletedTest, ButtonsMoveUpForTheBannerAndBackDown) {
  ASSERT_TRUE(ByTouch({"open GameCompletedView", "wait 2"}));
  Node next = play::Find("GameCompletedView/Next"), panel = play::Find("PlayMore");
  // The resting heights have to be measured without a banner, after the buttons have had time to
  // settle.
  Global::IsBannerActive = false;
  ByTouch({"wait 0.5"});
  const Vec rest(next.LocalPosition().y, panel.LocalPosition().y);
  // In a CalmoGame level "Well done" is hidden, so "Next" rises by 150; 195 is the panel's own
  // distance. The second round expects no offset from the resting heights, so moving up and down
  // must cancel out.
  for (auto [isShown, way] : {std::pair{true, Vec(150, 195)}, {false, Vec()}}) {
    Global::IsBannerActive = isShown;
    ByTouch({"wait 0.5"});
    EXPECT_LT(Length(Vec(next.LocalPosition().y, panel.LocalPosition().y) - rest - way), 0.1f);
  }
}

}  // namespace
