// From a category to a level, to its end, and on: what is kept, what counts once, and what comes next.
#include "game/game_controller.h"

#include "data/player_test.h"
#include "data/server_config.h"
#include "data/sr_options.h"
#include "engine/run/frame.h"
#include "game/level.h"

using namespace GameController;

namespace {

class GameControllerTest : public PlayerTest {
 protected:
  GameControllerTest() {
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level >= LogLevel::Error) complaints.push_back(text);
      if (text.starts_with("EventLogger: ")) events.push_back(text.substr(13));
      return false;
    });
    Global::LoadLocalConfig = true;
    ConfigManager::Instance()->FetchAndFillOnlineData();
    GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "LightOn"}, {"levelId": "Jewelry"}, {"levelId": "Crab"}]})");
    GameData::BindTapAwayLevelData(R"({"Levels": ["Main_level_1"]})");
    GameData::BindGameCategoryData(
        R"([{"categoryId": "CalmoGame", "Name": "Calmo", "defaultUnlock": true},
            {"categoryId": "TapAway", "unLockLevel": 2}, {"categoryId": "WaterSort", "unLockLevel": 3},
            {"categoryId": "ComingSoon", "unLockLevel": 99}])");
    Choose("CalmoGame");
  }
  ~GameControllerTest() override { ResetGameState(); }

  static const GameData::GameCategory& Category(std::string_view id) {
    return *std::ranges::find(GameData::categoryList(), id, &GameData::GameCategory::categoryId);
  }
  static void Choose(std::string_view id) {
    SetCurrentCategory(Category(id));
    UserData::SetCurrentBeginCategory(id);
  }
  static void FinishAll(std::string_view id) {
    for (const std::string& level : GameData::LevelIds(Category(id).gameCategoryEnumName))
      UserData::SetCategoryLevelFinished(id, level);
  }
  static void Wait(Seconds time) {
    for (int frames = int(time.count() * 60); frames > 0; frames--) NextFrameOfGame();
  }
  int CountEvents(std::string_view start) const {
    return int(std::ranges::count_if(events, [=](const std::string& event) { return event.starts_with(start); }));
  }

  std::vector<std::string> events;
};

}  // namespace

TEST_F(GameControllerTest, KeepsWhatWasReachedAndCountsAnEndOnce) {
  SelectLevel(2);
  EXPECT_EQ(CurrentLevelId(), "Jewelry");
  EXPECT_FALSE(UserData::GetGameCategoryUnlock("TapAway"));
  FinishGame();
  FinishGame();
  EXPECT_EQ(CountEvents("FinishGame,"), 2);  // one for everybody, one for us
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 2);
  EXPECT_EQ(UserData::GetCategoryLastLevel("CalmoGame"), 2);
  EXPECT_TRUE(UserData::GetLevelUnlockCategoryLevelId("CalmoGame", "Jewelry"));
  EXPECT_TRUE(UserData::GetGameCategoryUnlock("TapAway"));
  EXPECT_FALSE(UserData::GetGameCategoryUnlock("WaterSort"));
  EXPECT_FALSE(CurrentLevelIsFinished());

  DoReplayCurrentGame();
  FinishGame();
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 2);
  EXPECT_TRUE(CurrentLevelIsFinished());
  EXPECT_EQ(CountEvents("FinishGame,"), 4);
  EXPECT_EQ(CountEvents("StartLevel,"), 4);  // it goes out again since the counter has moved on
  EXPECT_TRUE(complaints.empty()) << complaints[0];
}

TEST_F(GameControllerTest, SkipsAndThenForgetsLateEnds) {
  SelectLevel(1);
  SkipLevel();
  FinishGame();
  SkipLevel();
  EXPECT_EQ(CountEvents("SkipLevel,"), 2);
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 2);
  Wait(2s);
  EXPECT_EQ(CurrentLevelId(), "Jewelry");
  EXPECT_EQ(gameFromWhere, GameWhere::next);
}

TEST_F(GameControllerTest, IsNotWonOnceItIsLost) {
  SelectLevel(1);
  Node failed = ViewController::ShowView("TimeUpView");
  failed.SetName("GameFailedView");
  FinishGame();
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 1);
  ViewController::CloseView(failed);
  FinishGame();  // the player had another try
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 2);
}

TEST_F(GameControllerTest, LeavesAWayOutOfWhatIsMissing) {
  SelectLevel(3);  // nobody has drawn the crab yet
  EXPECT_FALSE(CurrentGameObj());
  EXPECT_FALSE(complaints.empty());
  SkipLevel();
  EXPECT_TRUE(UserData::GetCategoryLevelFinished("CalmoGame", "Crab"));
  Wait(2s);
  EXPECT_EQ(CurrentLevelId(), "LightOn");
  for (int level : {0, -1, 4}) SelectLevel(level);
  EXPECT_EQ(CurrentLevelId(), "LightOn");
}

TEST_F(GameControllerTest, GoesHomeWhenAModeHasNothingToPlay) {
  GameData::BindDominoLevelData(R"({"Levels": ["Level"]})");  // a number should follow
  GameData::GameCategory domino;
  domino.categoryId = "Domino";
  domino.gameCategoryEnumName = GameCategoryEnum::Domino;
  for (int level : {1, 2}) {
    SelectLevel(1);
    SetCurrentCategory(domino);
    SelectLevel(level);
    EXPECT_FALSE(CurrentGameObj());
    EXPECT_FALSE(ViewController::FindView("InGameView"));
    EXPECT_TRUE(ViewController::FindView("HomeView_v2"));
    Choose("CalmoGame");
  }
}

TEST_F(GameControllerTest, PutsAPictureIntoTheGallery) {
  CaptureAndSave("Now");
  Wait(0.1s);
  EXPECT_TRUE(DataFolder().Exists("Calmo/Now.png"));
}

TEST_F(GameControllerTest, KeepsNothingForTesters) {
  SetTestGame(true);
  SelectLevel(1);
  FinishGame();
  SetTestGame(false);
  EXPECT_EQ(CountEvents("FinishGame"), 0);
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 1);
}

TEST_F(GameControllerTest, GoesOnWithOtherCategoriesOnceTheFirstIsDone) {
  EXPECT_EQ(ChooseCategory().categoryId, "CalmoGame");
  FinishAll("CalmoGame");
  std::string chosen = ChooseCategory().categoryId;
  EXPECT_TRUE(chosen == "TapAway" || chosen == "WaterSort");
  EXPECT_EQ(ChooseCategory().categoryId, chosen);  // until a level of it is finished
  UserData::SetCurrentRandomCategory("");
  std::string other = ChooseCategory().categoryId;
  EXPECT_TRUE(other != chosen && other != "CalmoGame" && other != "ComingSoon") << other;

  FinishAll("TapAway");
  FinishAll("WaterSort");
  for (int i = 0; i < 20; i++) {  // all is done: any will do that has levels at all
    UserData::SetCurrentRandomCategory("");
    EXPECT_NE(ChooseCategory().categoryId, "ComingSoon");
  }
}

TEST_F(GameControllerTest, PutsTheCameraWhereALevelWantsIt) {
  Global::IS_IPAD = true;
  GameData::BindCalmoGameData(
      R"({"Levels": [{"levelId": "AlpacaBath"}, {"levelId": "MakeUpBox"}, {"levelId": "LightOn"}]})");
  SelectLevel(1);
  EXPECT_EQ(MainCamera()->Size(), 11);
  Global::IS_IPAD = false;
  SelectLevel(2);
  EXPECT_EQ(MainCamera()->Size(), 13);
  EXPECT_EQ(MainCamera()->Background(), Color("#b2cad2"));
  MainCamera().MoveTo({5, 5}, 2s);
  ResetGameState();
  Wait(0.1s);
  EXPECT_EQ(MainCamera()->Size(), 9);
  EXPECT_EQ(MainCamera().Position(), Vec(0, 0, -10));
}
