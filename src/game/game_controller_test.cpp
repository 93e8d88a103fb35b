// Level progression: starting, finishing, skipping and losing levels, and which one comes next.
#include "game/game_controller.h"

#include "data/player_test.h"
#include "data/server_config.h"
#include "data/sr_options.h"
#include "engine/room.h"
#include "engine/run/frames_test.h"
#include "engine/run/posted.h"
#include "game/ads_play_controller.h"
#include "game/level.h"
#include "game/level_overlay.h"
#include "game/level_table.h"
#include "stock/game/camera_shakes.h"
#include "stock/game/game_pictures.h"
#include "stock/game/mode_entrances.h"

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
    GameData::BindCalmoGameData(
        R"({"Levels": [{"levelId": "LightOn"}, {"levelId": "Jewelry"}, {"levelId": "Unheard"}]})");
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
  int CountEvents(std::string_view start) const {
    return int(std::ranges::count_if(events, [=](const std::string& event) { return event.starts_with(start); }));
  }

  std::vector<std::string> events;
};

}  // namespace

TEST_F(GameControllerTest, SavesProgressAndCountsAFinishedLevelOnce) {
  EnterCalmoGame(2);
  EXPECT_EQ(CurrentLevelId(), "Jewelry");
  EXPECT_EQ(UserData::GetLastLevelIndex(), 2) << "the home screen must open at this level";
  EXPECT_FALSE(UserData::GetGameCategoryUnlock("TapAway"));
  FinishGame();
  FinishGame();
  EXPECT_EQ(CountEvents("FinishGame,"), 2);  // sent once to our servers, and once to the other back ends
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
  EXPECT_EQ(CountEvents("StartLevel,"), 4);  // sent again, since the number of finished levels has changed
  EXPECT_TRUE(complaints.empty()) << complaints[0];
}

TEST_F(GameControllerTest, SkippedLevelsCannotBeFinishedOrSkippedAgain) {
  EnterCalmoGame(1);
  SkipLevel();
  FinishGame();
  SkipLevel();
  EXPECT_EQ(CountEvents("SkipLevel,"), 2);
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 2);
  Wait(2s);
  EXPECT_EQ(CurrentLevelId(), "Jewelry");
  EXPECT_EQ(gameFromWhere, GameWhere::next);
}

TEST_F(GameControllerTest, PlaysTheSameLevelAgainThoughTheListHasChanged) {
  EnterCalmoGame(2);
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Crab"}, {"levelId": "Wood"}, {"levelId": "Jewelry"}]})");
  DoReplayCurrentGame();
  EXPECT_EQ(CurrentLevelId(), "Jewelry");
  EXPECT_EQ(CurrentLevelIndex(), 3);
}

TEST_F(GameControllerTest, LevelsCannotBeWonWhileTheFailedScreenIsOpen) {
  EnterCalmoGame(1);
  Node failed = ViewController::ShowView("TimeUpView");
  failed.SetName("GameFailedView");
  FinishGame();
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 1);
  ViewController::CloseView(failed);
  FinishGame();  // the player was given another try, and wins
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 2);
}

TEST_F(GameControllerTest, EachLevelPlaysItsMusicAlsoAfterAnAd) {
  GameData::BindCalmoGameData(
      R"({"Levels": [{"levelId": "WhackAMole_1"}, {"levelId": "LightOn"}, {"levelId": "BalloonGuard"}]})");
  GameData::BindTripleMatchLevelData(R"({"LevelDataSource": [{"Level": 1}]})");
  for (auto [enter, level, music] : {std::tuple(&EnterWaterSort, 1, "watersort_bgm"),
                                     {&EnterCalmoGame, 1, "whackmole_bgm"},
                                     {&EnterCalmoGame, 2, "default_bgm"},
                                     {&EnterCalmoGame, 3, "rise_up_bgm"},
                                     {&EnterTripleMatch, 1, "default_bgm"}}) {
    enter(level);
    Wait(0.1s);
    AdsPlayController::SetInputEnabled(false);
    AdsPlayController::SetInputEnabled(true);
    EXPECT_EQ(SoundMgr::BGMPlayer().CurrentClip().Name(), music);
  }
  EnterWaterSort(1);
  GoHome();
  EXPECT_EQ(SoundMgr::BGMPlayer().CurrentClip().Name(), "default_bgm");
}

TEST_F(GameControllerTest, OpensTheHomeScreenWhenALevelIsMissing) {
  GameData::BindDominoLevelData(R"({"Levels": ["Level"]})");
  GameData::BindJigsawLevelData(R"({"Levels": [""]})");
  for (auto [enter, level] : {std::pair(&EnterCalmoGame, 0),
                              {&EnterCalmoGame, -1},
                              {&EnterCalmoGame, 3},  // "Unheard", a level without a scene
                              {&EnterDomino, 1},
                              {&EnterJigsaw, 1}}) {
    EnterCalmoGame(1);
    enter(level);
    EXPECT_FALSE(CurrentGameObj());
    EXPECT_FALSE(std::exchange(complaints, {}).empty());
    ASSERT_TRUE(ViewController::FindView("HomeView_v2"));
    ViewController::CloseView("HomeView_v2");
    EXPECT_FALSE(ViewController::FindView("InGameView"));  // the previous level's overlay is closed, too
  }
}

TEST_F(GameControllerTest, EachPuzzleModeContinuesWithItsNextLevel) {
  const std::tuple<std::string, void (*)(int), void (*)()> modes[] = {
      {"CalmoGame", EnterCalmoGame, StartCalmoGame},
      {"WaterSort", EnterWaterSort, StartWaterSort},
      {"TapAway", EnterTapAway, StartTapAway},
      {"OneLine", EnterOneLine, StartOneLine},
      {"RiseUp", EnterRiseUp, StartRiseUp},
      {"Domino", EnterDomino, StartDomino},
      {"PolySphere", EnterPolySphere, StartPolySphere},
      {"Jigsaw", EnterJigsaw, StartJigsaw},
      {"PaperFold", EnterPaperFold, StartPaperFold},
      {"TripleMatch", EnterTripleMatch, StartTripleMatch}};
  for (auto bind : {GameData::BindTapAwayLevelData, GameData::BindDotLevelData, GameData::BindDominoLevelData,
                    GameData::BindJigsawLevelData, GameData::BindPaperFoldLevelData})
    bind(R"({"Levels": ["Level_1", "Level_2"]})", GameData::From::Package);
  GameData::BindPolySphereLevelData(R"({"Levels": ["pear", "toucan"]})");
  GameData::BindRiseUpLevelData(R"({"Levels": [{"levelId": "1"}, {"levelId": "2"}]})");
  GameData::BindTripleMatchLevelData(R"({"LevelDataSource": [{"Level": 1}, {"Level": 2}]})");
  for (const auto& [name, enter, start] : modes) {
    const std::vector<std::string> ids = GameData::LevelIds(*ValueNamed<GameCategoryEnum>(name));
    ASSERT_GE(ids.size(), 2u) << name;
    enter(1);
    EXPECT_EQ(UserData::GetCurrentCategoryLevelId(name), ids[0]) << name;
    UserData::SetCategoryLevelFinished(name, ids[0]);
    EnterCalmoGame(1);
    start();
    EXPECT_EQ(CurrentCategoryId() + " " + CurrentLevelId(), name + " " + ids[1]);
  }
}

TEST_F(GameControllerTest, LoadsAnotherBoardOfAPuzzle) {
  auto count = [] { return CurrentGameObj().All<Collider>().size(); };
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Domino_50"}]})");
  EnterCalmoGame(1);
  const size_t ofFiftieth = count();
  LoadBoard("Domino_50", 1);
  EXPECT_NE(count(), ofFiftieth);
  LoadBoard("Domino_50", 50);
  EXPECT_EQ(count(), ofFiftieth);

  for (auto [load, scene] : {std::pair(&LoadCalmoPaperFold, "Fold"),
                             {&LoadCalmoJigsaw, "Jigsaw"},
                             {&LoadCalmoOneLine, "Dot"},
                             {&LoadCalmoDomino, "Domino"},
                             {&LoadNutBoltSort, "NutBoltSort"}}) {
    load(2);
    ASSERT_TRUE(CurrentGameObj()) << scene;
    EXPECT_EQ(CurrentGameObj().Name(), scene);
  }
}

TEST_F(GameControllerTest, RestartCancelsCameraShakeAndCompletionScreen) {
  SROptions::OpenScreenShot = true;  // delays the completion screen by a second
  EnterCalmoGame(1);
  FinishGame();
  CameraHelper::PullToothCameraShakeAction();
  Wait(0.3s);
  DoReplayCurrentGame();
  const Vec place = MainCamera().Position();
  for (int frame = 0; frame < 3 * 60; frame++) {
    NextFrameOfGame();
    ASSERT_EQ(MainCamera().Position(), place);
  }
  EXPECT_FALSE(ViewController::FindView("PetGameCompletedView"));
  FinishGame();
  Wait(1.1s);
  SROptions::OpenScreenShot = false;
  EXPECT_TRUE(ViewController::FindView("PetGameCompletedView"));
}

TEST_F(GameControllerTest, LevelsWithoutATimeLimitHaveNoClock) {
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Jewelry", "canRevive": true}]})");
  EnterCalmoGame(1);
  EXPECT_FALSE(ViewController::FindView("InGameView").Child("Clock").IsShown());
}

TEST_F(GameControllerTest, LevelScreenshotsHideTheHintButtonAndTheClock) {
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "Jewelry", "canRevive": true, "levelTime": 60}]})");
  Global::SetRemoteConfig({.OpenCalmoCountdownFeature = true});
  auto isShown = [](const char* name) { return ViewController::FindView("InGameView").Child(name).IsShown(); };
  EnterCalmoGame(1);
  EXPECT_TRUE(isShown("Hint") && isShown("Clock"));
  ScreenshotForEveryLevel();
  Wait(3s);
  EXPECT_FALSE(isShown("Hint") || isShown("Clock"));
  FinishBackgroundWork();
  EXPECT_TRUE(DataFolder().Exists("Records/CalmoGame_Jewelry.jpg"));
  Global::SetRemoteConfig({});

  GameData::BindDominoLevelData(R"({"Levels": ["Level_1"]})");
  EnterDomino(1);
  events.clear();
  ScreenshotForEveryLevel();
  Wait(1s);
  EXPECT_EQ(CountEvents("StartGame"), 0);
}

TEST_F(GameControllerTest, SavesScreenshotsToTheGallery) {
  CaptureAndSave("Now");
  Wait(1.1s);
  EXPECT_TRUE(DataFolder().Exists("Now.png"));
  EXPECT_TRUE(DataFolder().Exists("Calmo/Now.png"));
}

TEST_F(GameControllerTest, TestGamesSaveNoProgress) {
  SetTestGame(true);
  EnterCalmoGame(1);
  FinishGame();
  DoNextGame();
  SetTestGame(false);
  EXPECT_TRUE(ViewController::FindView("LevelSelectView"));
  EXPECT_EQ(CountEvents("FinishGame"), 0);
  EXPECT_EQ(UserData::GetCategoryLevel("CalmoGame"), 1);
}

TEST_F(GameControllerTest, ContinuesWithOtherCategoriesOnceTheFirstIsFinished) {
  EXPECT_EQ(ChooseCategory().categoryId, "CalmoGame");
  FinishAll("CalmoGame");
  std::string chosen = ChooseCategory().categoryId;
  EXPECT_TRUE(chosen == "TapAway" || chosen == "WaterSort");
  EXPECT_EQ(ChooseCategory().categoryId, chosen);  // stays the same until one of its levels is finished
  UserData::SetCurrentRandomCategory("");
  std::string other = ChooseCategory().categoryId;
  EXPECT_TRUE(other != chosen && other != "CalmoGame" && other != "ComingSoon") << other;

  FinishAll("TapAway");
  FinishAll("WaterSort");
  for (int i = 0; i < 20; i++) {  // everything is finished: any category that has levels may come
    UserData::SetCurrentRandomCategory("");
    EXPECT_NE(ChooseCategory().categoryId, "ComingSoon");
  }
}

TEST_F(GameControllerTest, AppliesTheCameraSettingsOfALevelAndResetsThem) {
  Global::IS_IPAD = true;
  GameData::BindCalmoGameData(
      R"({"Levels": [{"levelId": "AlpacaBath"}, {"levelId": "MakeUpBox"}, {"levelId": "LightOn"}]})");
  EnterCalmoGame(1);
  EXPECT_EQ(MainCamera()->Size(), 11);
  Global::IS_IPAD = false;
  EnterCalmoGame(2);
  EXPECT_EQ(MainCamera()->Size(), 13);
  EXPECT_EQ(MainCamera()->Background(), Color("#b2cad2"));
  MainCamera().MoveTo({5, 5}, 2s);
  ResetGameState();
  Wait(0.1s);
  EXPECT_EQ(MainCamera()->Size(), 9);
  EXPECT_EQ(MainCamera().Position(), Vec(0, 0, -10));
}

TEST_F(GameControllerTest, AppliesLevelTableSettingsUntilTheNextReset) {
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "LightOn"}, {"levelId": "BalloonStorage"},
                                             {"levelId": "ThrowPapers"}, {"levelId": "NutBoltSort_2"}]})");
  auto enter = [](int level) {
    ResetGameState();
    EnterCalmoGame(level);
    return ViewController::FindView("InGameView");
  };
  auto onScreen = [](Node node) { return CameraHelper::UICamera()->ToScreen(node.Position()); };
  const Vec usual = onScreen(enter(1).Child("Back"));
  const Vec now = onScreen(enter(2).Child("Back"));
  EXPECT_EQ(CameraHelper::UICamera()->Size(), 12.2f);
  EXPECT_NEAR(now.x, usual.x, 0.1f);
  EXPECT_NEAR(now.y, usual.y, 0.1f);
  NextFrameOfGame();
  EXPECT_EQ(AllWidgetsAt(usual).at(0).Name(), "Back");

  enter(3);
  EXPECT_EQ(CameraHelper::UICamera()->Size(), 5);
  EXPECT_EQ(Light::Shining()->shadow, 0.5f);
  enter(4);
  EXPECT_EQ(LevelTable::TitleColor(CurrentLevelId()), Color("#697FBB"));
  EXPECT_EQ(Light::Shining()->shadow, 1);
}

TEST_F(GameControllerTest, WritesTheTitleInTheColorOfItsCategory) {
  ASSERT_TRUE(GameData::BindPolySphereLevelData(R"({"Levels": ["pear"]})"));
  EnterLevel(GameCategoryEnum::PolySphere, 1);
  auto seen = [] { return CameraHelper::UICamera()->TakePicture(112, 244).pixels; };
  const auto asEntered = seen();
  auto looksSameIn = [&](Color color) { return LevelOverlay::Find()->SetTitleColor(color), seen() == asEntered; };
  EXPECT_FALSE(looksSameIn("#8B4644"));
  EXPECT_TRUE(looksSameIn("#FFFFFF"));
}

TEST_F(GameControllerTest, ResetEnvShowsAllLayersAgain) {
  Node level = Scene().CreateFrom("TurnOnLight");
  auto seen = [] { return MainCamera()->TakePicture(8, 8).pixels; };
  ResetEnv();
  const auto whole = seen();
  level.SetObjectLayer("Water");
  MainCamera()->LeaveOut("Water");
  EXPECT_NE(seen(), whole);
  ResetEnv();
  EXPECT_EQ(seen(), whole);
  level.Destroy();
}
