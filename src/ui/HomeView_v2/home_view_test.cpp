// The home screen's level list shows the state of each level, opens where the player was, and starts levels. Also: the
// tabs, the settings, and the warnings about sound and saving.
#include "data/game_setup.h"
#include "data/player_test.h"
#include "data/server_config.h"
#include "engine/draw/scene.h"
#include "engine/messages.h"
#include "engine/run/frames_test.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/view.h"
#include "play/script_test.h"
#include "play/stage.h"
#include "play/tap_test.h"
#include "services/outside_test.h"
#include "services/sound_utility.h"
#include "ui/widgets/tile_list.h"

namespace {

constexpr const char* kinds[] = {"LightOn", "Jewelry", "MakeUpBox", "AlpacaBath", "Crab", "Wood",
                                 "Photo",   "Fossil",  "Shell",     "Sill",       "Tool", "Battery",
                                 "Fridge",  "Paint",   "CleanEar",  "Domino_2"};

class HomeViewTest : public PlayerTest {
 protected:
  HomeViewTest() {
    Global::LoadLocalConfig = true;
    AdsPlayController::Init(AdsPlayController::Panel(), nullptr);
    ConfigManager::Instance()->FetchAndFillOnlineData();
    BindLevels(16);
    GameData::BindGameCategoryData(R"([{"categoryId": "CalmoGame", "Name": "Calmo", "defaultUnlock": true},
                                       {"categoryId": "WaterSort", "Name": "Water Sort", "unLockLevel": 3}])");
  }
  ~HomeViewTest() override {
    GameController::ResetGameState();
    Frames(120);
  }

  static void BindLevels(int end, int first = 0) {
    Json levels = Json::List();
    for (int i = first; i < end; i++) levels.Add(Json::Object())["levelId"] = std::string(kinds[i]);
    Json list = Json::Object();
    list["Levels"] = levels;
    GameData::BindCalmoGameData(list.ToText());
  }
  static void Finish(int count) {
    for (int i = 0; i < count; i++) {
      UserData::SetCategoryLevelFinished("CalmoGame", kinds[i]);
      UserData::SetLevelUnlockCategoryLevelId("CalmoGame", kinds[i]);
    }
  }
  static void Tap(Node node) { play::Tap(node, 60); }

  enum Tab { Play, Calmo, Pet };
  static Ref<TileList> Open(Tab tab) {
    Node home = ViewController::ShowView("HomeView_v2", false, {int(tab)});
    Frames(30);
    return home.Child("Levels").Get<TileList>();
  }
  static Node TileAt(Ref<TileList> list, int place) {
    Node page = list->Pages()->Page(place / list->TilesPerPage());
    return page ? page.Child(place % list->TilesPerPage()).Child("Tile") : Node();
  }
  // The visible signs of a tile's state, such as "Done" or "Lock Video"
  static std::string Signs(Node tile) {
    std::string signs;
    for (const char* sign : {"Done", "Play", "Lock", "Video"})
      if (tile.Child(sign).IsShown()) signs += (signs.empty() ? "" : " ") + std::string(sign);
    return signs;
  }
};

TEST_F(HomeViewTest, TilesShowTheStateOfTheirLevels) {
  Finish(2);
  UserData::SetLevelUnlockCategoryLevelId("CalmoGame", kinds[4]);  // unlocked by an ad
  Ref<TileList> levels = Open(Calmo);
  const char* expected[] = {"Done", "Done", "Play", "Lock Video", "", "Lock Video"};
  for (int i = 0; i < 6; i++) EXPECT_EQ(Signs(TileAt(levels, i)), expected[i]) << i;
  EXPECT_EQ(levels->Pages()->Count(), 3) << "17 tiles";

  BindLevels(7);
  Send("OnlineJsonReplaceOver");
  EXPECT_EQ(levels->Pages()->Count(), 1);
  EXPECT_EQ(Signs(TileAt(levels, 7)), "Lock") << "the random tile is locked until all levels are finished";
  Finish(7);
  Send("OnlineJsonReplaceOver");
  EXPECT_EQ(Signs(TileAt(levels, 7)), "");
}

TEST_F(HomeViewTest, LevelListIsUpdatedWhileAnotherTabIsOpen) {
  Ref<TileList> levels = Open(Play);
  BindLevels(7);
  Send("OnlineJsonReplaceOver");
  Tap(ViewController::FindView("HomeView_v2").Child("CalmoTab"));
  EXPECT_EQ(levels->Pages()->Count(), 1);
  EXPECT_EQ(Signs(TileAt(levels, 7)), "Lock");
}

TEST_F(HomeViewTest, PagesAreEvenlySpacedAfterTheListHasGrown) {
  BindLevels(9);  // nine levels and the tile for random ones: the second page has only one row
  Ref<PagedList> pages = Open(Calmo)->Pages();
  const float length = pages->BeginOf(1) - pages->BeginOf(0);
  BindLevels(16);
  Send("OnlineJsonReplaceOver");
  EXPECT_EQ(pages->BeginOf(2) - pages->BeginOf(1), length);
}

TEST_F(HomeViewTest, AdUnlocksTheChosenLevelEvenIfTheListHasChanged) {
  Ref<TileList> levels = Open(Calmo);
  Tap(TileAt(levels, 3));
  ASSERT_TRUE(play::ByTouch({"tap AdsUnlockLevelView/Unlock"}));
  BindLevels(16, 2);
  Send("OnlineJsonReplaceOver");
  ASSERT_TRUE(play::ByTouch({"ad watched", "see InGameView"}));
  EXPECT_EQ(GameController::CurrentLevelId(), kinds[3]);
  EXPECT_TRUE(UserData::GetLevelUnlockCategoryLevelId("CalmoGame", kinds[3]));
  EXPECT_EQ(UserData::GetLastLevelIndex(), 2);
}

TEST_F(HomeViewTest, OpensAtTheLastPlayedLevel) {
  for (auto [last, page, row] : {std::tuple{0, 0, 0}, {1, 0, 0}, {5, 0, 2}, {14, 1, 2}, {99, 2, 0}}) {
    UserData::SetLastLevelIndex(last);
    Ref<TileList> levels = Open(Calmo);
    float end = levels->Pages()->ScrollOffset();
    levels->GoTo(page * 8 + row * 2);
    EXPECT_EQ(levels->Pages()->ScrollOffset(), end) << last;
    ViewController::CloseView("HomeView_v2");
  }
}

TEST_F(HomeViewTest, UnlockedLevelsStartAndLockedOnesOfferAnAd) {
  Ref<TileList> levels = Open(Calmo);
  EXPECT_TRUE(TileAt(levels, 0).Child("Guide").IsShown());
  Tap(TileAt(levels, 1));
  EXPECT_TRUE(ViewController::FindView("AdsUnlockLevelView"));
  ViewController::CloseView("AdsUnlockLevelView");
  Tap(TileAt(levels, 0));
  EXPECT_FALSE(ViewController::FindView("HomeView_v2"));
  EXPECT_EQ(GameController::CurrentLevelId(), "LightOn");
  EXPECT_EQ(GameController::gameFromWhere, GameController::GameWhere::levelList);
  EXPECT_EQ(UserData::GetLastLevelIndex(), 1);
  EXPECT_FALSE(TileAt(Open(Calmo), 0).Child("Guide").IsShown()) << "the hint must not be shown again";
}

TEST_F(HomeViewTest, SettingsToggleAnywhereInTheirRowAndCloseByATapOutside) {
  Open(Play);
  for (const char* screen : {"SettingView", "GameSettingView"}) {
    const Node settings = ViewController::ShowView(screen, false, {true, Callback<>()});
    Frames(30);
    const bool vibrates = Global::IsActiveVibrate;
    Tap(settings.Child("VibrationText"));
    EXPECT_NE(Global::IsActiveVibrate, vibrates) << screen;
    Tap(settings.Child("TitleText"));
    EXPECT_TRUE(ViewController::FindView(screen));
    PressFinger(0, {Screen().width / 2, Screen().height * 0.04f});
    Frames(2);
    LiftFinger(0);
    Frames(60);
    EXPECT_FALSE(ViewController::FindView(screen));
  }
}

TEST_F(HomeViewTest, CategoriesWithoutAnImageHaveARedName) {
  GameData::BindGameCategoryData(
      R"([{"categoryId": "CalmoGame"}, {"categoryId": "WaterSort"}, {"categoryId": "Tea"}])");
  draw::Open(draw::Display::Hidden);
  Open(Play);
  inside::DrawScene();
  const draw::Picture seen = draw::Read();
  draw::Open(draw::Display::None);
  auto hasRedPixels = [&](Rect area) {
    for (int x = int(area.x); x < int(area.x + area.width); x++)
      for (int y = int(area.y); y < int(area.y + area.height); y++)
        if (seen.At(x, y) == Color("#FF0000")) return true;
    return false;
  };
  const Node tiles = ViewController::FindView("HomeView_v2").Child("Categories/Page0");
  for (int i : {0, 1}) EXPECT_EQ(hasRedPixels(play::ScreenRectOf(tiles.Child(i).Child("NameText"))), i == 1) << i;
}

TEST_F(HomeViewTest, TestersCanStartLockedLevels) {
  GameSetup::appConfig().InDebugMode = true;
  Tap(TileAt(Open(Calmo), 1));
  GameSetup::appConfig().InDebugMode = false;
  EXPECT_EQ(GameController::CurrentLevelId(), kinds[1]);
  EXPECT_EQ(GameController::gameFromWhere, GameController::GameWhere::levelList);
  EXPECT_TRUE(UserData::GetLevelUnlockCategoryLevelId("CalmoGame", kinds[1]));
}

TEST_F(HomeViewTest, WarnsOnceIfTheDeviceIsMuted) {
  struct Phone : Device {
    Phone(std::string platform, float volume) : platform_(std::move(platform)), volume_(volume) {}
    std::string Platform() override { return platform_; }
    std::optional<float> MediaVolume() override { return volume_; }
    std::string platform_;
    float volume_;
  };
  struct Case {
    const char* platform;
    float volume;
    bool isSwitchedOff, warns;
  };
  for (Case c : {Case{"Android", 0, false, true},
                 {"Android", 0.1f, true, false},
                 {"iOS", 1, false, false},
                 {"iOS", 1, true, true},
                 {"iOS", 0, false, true},
                 {"iOS", 0, true, true}}) {
    Instead<Device, Phone> phone(c.platform, c.volume);
    GameController::isCheckMutedStatus = false;
    for (bool isFirstVisit : {true, false}) {
      Open(Play);
      AudioSilenceChecker::MuteStatusHandler(c.isSwitchedOff);
      EXPECT_EQ(bool(ViewController::FindView("CheckMutedView")), c.warns && isFirstVisit) << c.platform << c.volume;
      ViewController::CloseView("CheckMutedView");
      EXPECT_FALSE(ViewController::FindView("CheckMutedView"));
      ViewController::CloseAllView();
    }
  }
}

TEST_F(HomeViewTest, PetTabSaysHowPetsAreUnlocked) {
  for (int finished : {4, 5}) {
    Finish(finished);
    Open(Pet);
    EXPECT_EQ(play::TextOf(play::Find("PetNoteText")),
              finished < 5 ? "Pets are unlocked after Level 5." : "Play 5 levels to get an egg");
    ViewController::CloseView("HomeView_v2");
  }
}

TEST_F(HomeViewTest, EnteringAFinishedCategoryOpensItsLevelList) {
  BindLevels(3);
  Finish(3);
  GameController::EnterGame(GameData::categoryList()[0]);
  Frames(90);
  Node list = ViewController::FindView("LevelSelectView");
  ASSERT_TRUE(list);
  Ref<TileList> levels = list.Child("Levels").Get<TileList>();
  for (int i = 0; i < 3; i++) EXPECT_EQ(Signs(TileAt(levels, i)), "Done");
  Tap(TileAt(levels, 1));
  EXPECT_EQ(GameController::CurrentLevelId(), "Jewelry");
}

TEST_F(HomeViewTest, ReportsOnceThatSavingFailsAndOnceThatItWorksAgain) {
  Folder(path).Write("file", "");
  UseDataFolder(path + "/file/calmo");  // can't be created, because "file" isn't a folder
  EngineSetting::Reopen();
  UserData::Money = 5;
  Open(Play);
  std::vector<std::string> said;
  auto listen = [&](Seconds time) {
    for (int i = 0; i < int(time.count() * 60); i++) {
      const bool wasOpen = bool(ViewController::FindTopView("ToastForm"));
      Frames(1);
      Node toast = ViewController::FindTopView("ToastForm");
      if (toast && !wasOpen) said.push_back(toast.Child("Words").Get<Text>()->String());
    }
  };
  listen(12s);
  EXPECT_EQ(said, std::vector<std::string>{"Can't save. Is the storage full?"});
  std::filesystem::remove(path + "/file");
  said.clear();
  listen(12s);
  EXPECT_EQ(said, std::vector<std::string>{"Your game is saved again"});
}

}  // namespace
