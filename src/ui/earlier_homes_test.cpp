// Tests the first design of the home screen: starting a game, coming back, and choosing a random category.
#include "game/start_test.h"
#include "play/script_test.h"
#include "play/stage.h"
#include "ui/widgets/category_items.h"

namespace {

using play::ByTouch;
using Where = GameController::GameWhere;

class EarlierHomesTest : public StartTest {
 protected:
  EarlierHomesTest() {
    Start();
    UserData::HasShownRate = true;
    QZVClient::QZVSwitcherConfig config;
    config.UseNewHomeView_v3 = false;
    Global::SetRemoteConfig(config);
    GameController::GoHome();
  }
  ~EarlierHomesTest() override {
    GameController::ResetGameState();
    GameController::SetTestGame(false);
    GameSetup::appConfig().InDebugMode = false;
  }

  static bool IsShown(const char* node) { return play::Find(node).IsShown(); }
  static std::string CardInTheMiddle() {
    for (Ref<RandomItem> card : play::Find("ItemRoot").All<RandomItem>())
      if (card.LocalPosition().y == 0) return card->CategoryName();
    return "";
  }
  static void BindCategories(int count) {
    constexpr const char* ids[] = {"CalmoGame", "TapAway", "OneLine",    "WaterSort", "RiseUp",
                                   "Domino",    "Jigsaw",  "PolySphere", "PaperFold", "TripleMatch"};
    Json list = Json::List();
    for (int i = 0; i < count; i++) list.Add(Json::Object())["categoryId"] = std::string(ids[i]);
    GameData::BindGameCategoryData(list.ToText());
  }
};

TEST_F(EarlierHomesTest, EveryHomeButtonOpensTheOldHomeScreen) {
  ASSERT_TRUE(ByTouch({"tap HomeView/Play", "see Switch"}));
  EXPECT_EQ(GameController::gameFromWhere, Where::play);
  const std::vector<std::string> ways[] = {
      {"tap InGameView/Back", "tap GameSettingView/Home"},
      {"tap InGameView/Back", "tap GameSettingView/LevelList", "tap LevelSelectView/BackHome"},
      {"tap Switch", "tap PetGameCompletedView/Home", "tap HomeView/List", "tap GameCategoryView/BackHome"}};
  for (const auto& way : ways) {
    ASSERT_TRUE(ByTouch(way));
    ASSERT_TRUE(ByTouch({"see HomeView", "gone HomeView_v2", "gone InGameView", "tap HomeView/Play", "see InGameView"}))
        << way.back();
  }
  EXPECT_EQ(GameController::CurrentLevelIndex(), 2);
  ViewController::ShowView("GameFailedView");
  EXPECT_TRUE(ByTouch({"wait 1", "tap GameFailedView/Home", "see HomeView"}));
}

TEST_F(EarlierHomesTest, NextLaunchOpensTheOldHomeScreen) {
  struct Offline : QZUserService::IQZUserServiceSDK {  // the login fails, or it would load other feature switches
    Answer<QZUserService::Reply> Login() override { return AnswerNextFrame<QZUserService::Reply>({-1, ""}); }
  };
  Use<QZUserService::IQZUserServiceSDK>(std::make_unique<Offline>());
  Global::SaveRemoteConfig();
  End();
  GameLauncher::Instance();
  EXPECT_TRUE(ByTouch({"wait 3", "gone SplashView", "gone HomeView_v2", "tap HomeView/Play", "see Switch"}));
}

TEST_F(EarlierHomesTest, PlayStartsTheCentredCategoryOnceItIsUnlocked) {
  ASSERT_TRUE(ByTouch({"swipe Carousel/Content/0 left", "wait 1", "tap HomeView/Play", "wait 1", "see HomeView"}));
  UserData::SetGameCategoryUnlock("WaterSort");
  ASSERT_TRUE(ByTouch({"tap HomeView/Play", "see InGameView"}));
  EXPECT_EQ(GameController::CurrentCategoryId(), "WaterSort");
  EXPECT_EQ(UserData::GetCurrentBeginCategory(), "WaterSort");
}

TEST_F(EarlierHomesTest, PetButtonNeedsAnEggAndTestButtonDebugMode) {
  EXPECT_FALSE(IsShown("HomeView/Pet") || IsShown("HomeView/Test"));
  UserData::SetLastEggID("Capybara");
  GameSetup::appConfig().InDebugMode = true;
  GameController::GoHome();
  NextFrameOfGame();
  EXPECT_TRUE(IsShown("HomeView/Pet"));
  ASSERT_TRUE(ByTouch({"tap HomeView/Test", "see LevelSelectView", "gone HomeView"}));
  EXPECT_TRUE(GameController::IsTestGame());
}

TEST_F(EarlierHomesTest, RandomViewStartsAtTheFourthCardFromTheEnd) {
  for (auto [count, first] : {std::pair{1, "CalmoGame"}, {3, "OneLine"}, {10, "Jigsaw"}}) {
    BindCategories(count);
    ViewController::ShowView("RandomView");
    EXPECT_EQ(CardInTheMiddle(), first);
    ASSERT_TRUE(ByTouch({"wait 1", "tap RandomView/Close", "gone RandomView", "wait 5", "see HomeView"}));
  }
  EXPECT_FALSE(UserData::HasTapRandomBtn);

  ASSERT_TRUE(ByTouch({"tap HomeView/Random", "wait 4", "see InGameView", "gone HomeView", "gone RandomView"}));
  EXPECT_EQ(GameController::CurrentCategoryId(), "WaterSort") << "the roll must end 17 cards further";
  EXPECT_EQ(GameController::gameFromWhere, Where::random);
  EXPECT_TRUE(UserData::HasTapRandomBtn);
}

TEST_F(EarlierHomesTest, RandomViewStaysClosedWithoutCategories) {
  BindCategories(0);
  EXPECT_TRUE(ByTouch({"tap HomeView/Random", "gone RandomView", "see HomeView"}));
}

}  // namespace

TEST_F(EarlierHomesTest, AWonFigureWithoutItsPictureShowsItsNumber) {
  GameData::GameCategory category;
  category.categoryId = "OneLine";
  category.gameCategoryEnumName = GameCategoryEnum::OneLine;
  GameController::SetCurrentCategory(category);
  const std::string won = GameData::LevelIds(GameCategoryEnum::OneLine)[2];
  UserData::SetLevelUnlockCategoryLevelId("OneLine", won);
  ViewController::ShowView("LevelSelectView", false, {250});
  EXPECT_TRUE(ByTouch({"see Levels/Page0/2/Title 3"}));
}
