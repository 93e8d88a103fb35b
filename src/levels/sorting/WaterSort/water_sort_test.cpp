// Tests of the water sort: its buttons, used too often or too early, and quick, careless or repeated taps and drags.
#include "data/game_data.h"
#include "engine/assets/scene.h"
#include "engine/draw/device.h"
#include "game/game_record_manager.h"
#include "levels/sorting/WaterSort/water_tube.h"
#include "levels/toolkit/level_test.h"

namespace {

struct Water : InLevel {
  Node board;

  Water() : InLevel("WaterSort") {
    Enter("WaterSort", "4");
    board = level.Child("Board");
    Frames(60);
  }
  ~Water() override { GameData::BindWaterSortLevelData(inside::ReadText("WaterSort_Level.json")); }

  void Begin(const std::string& lanes) {
    GameData::BindWaterSortLevelData(R"({"levels": [{"id": "A", "lanes": ")" + lanes + "\"}]}");
    Enter("WaterSort", "A");
    board = level.Child("Board");
    Frames(60);
  }
  void Push(std::string_view button) { InLevel::Push(play::Find(button)), Frames(60); }
  void PushAndWatchAd(std::string_view button) {
    Push(button);
    Frames(240);
  }
  void BeginToPour(int from, int to) {
    for (int tube : {from, to}) Press(board.Child(tube).Position()), Lift();
  }
  void Pour(int from, int to) { BeginToPour(from, to), Frames(180); }
  void Drag(int from, int to) {
    Press(board.Child(from).Position()), Frames(5);
    Move({0, 0}), Frames(5), Move(board.Child(to).Position()), Frames(5), Lift(), Frames(2);
  }
};

TEST_F(Water, ExtraTubeGrowsToFourSlotsAndIsRemovedByReplay) {
  for (const char* glass : {"Glass1", "Glass2", "Glass3", "Glass4"}) {
    PushAndWatchAd("AddTube");
    ASSERT_EQ(board.ChildCount(), 6);
    EXPECT_TRUE(board.Child(5).Child(glass).IsShown());
  }
  Push("AddTube");
  EXPECT_FALSE(play::Find("AdForm")) << "a tube of full size must not offer an ad";

  Pour(0, 3);
  PushAndWatchAd("Undo");
  Pour(0, 3);
  GameData::BindWaterSortLevelData(R"({"levels": []})");  // a downloaded level list that no longer has this level
  Push("Replay");
  EXPECT_EQ(board.ChildCount(), 5);
  Push("Undo");
  EXPECT_EQ(play::TextOf(play::Find("Undo")), "4") << "an undo without a pour must not be used up";
  PushAndWatchAd("AddTube");
  EXPECT_EQ(board.ChildCount(), 6);
}

TEST_F(Water, PouringTubeStaysOnScreen) {
  Begin("1,2,2,1;0,0,0,0;0,0,0,0;0,0,0,0;0,0,0,0;0,0,0,0;0,0,0,0;0,0,0,0");
  for (int from = 0; int to : {3, 7, 6, 2, 1, 5, 4, 3, 0, 1}) {
    BeginToPour(from, to);
    for (int i = 0; i < 180; i++) {
      Frames(1);
      const float foot = board.Child(from).Child("Body").ToWorld({0, -2.39}).x;
      ASSERT_LT(std::abs(foot), MainCamera()->View().width / 2) << from << " to " << to;
    }
    from = to;
  }
}

TEST_F(Water, ReplayButtonShakesWhenNoMoveIsLeft) {
  for (auto [lanes, stirs] : {std::pair("1,2,1,2;2,1,2,1", true), {"1,2,1,2;2,1,2,1;0,0,0,0", false}}) {
    Begin(lanes);
    const Node button = play::Find("Replay");
    const Vec place = button.Position();
    float furthest = 0;
    for (int i = 0; i < 240; i++) Frames(1), furthest = std::max(furthest, Length(button.Position() - place));
    EXPECT_EQ(furthest > 0.01f, stirs) << lanes;
  }
}

TEST_F(Water, TapOnBusyTubeIsHandledWhenItReturns) {
  Begin("0,0,1,1;0,0,1,1;0,0,2,2;0,0,2,2");
  BeginToPour(0, 1), Frames(40);
  BeginToPour(2, 0), Frames(20);
  Press(board.Child(0).Position()), Lift();  // an impatient tap while the tube is away
  Frames(360);
  Pour(0, 3), Frames(120);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, TubeTappedWhileBeingFilledIsPouredNext) {
  Begin("0,0,0,1;0,0,0,1;0,0,0,1;0,0,0,1");
  for (auto [from, to] : {std::pair(0, 2), {1, 2}, {2, 3}}) BeginToPour(from, to), Frames(10);
  Frames(700);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, UndoRevertsOnlyTheLastPourEvenIfQueued) {
  Begin("0,0,0,1;0,0,0,1;0,0,1,1");
  BeginToPour(0, 2), Frames(10), BeginToPour(1, 2), Frames(10);
  PushAndWatchAd("Undo");
  EXPECT_FALSE(IsWonNow());
  Pour(1, 2), Frames(120);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, QueuedTapsMayMoveSlightly) {
  Begin("0,0,0,1;0,0,1,1;0,1,2,2;0,0,2,2");
  BeginToPour(0, 1), Frames(10);
  BeginToPour(2, 1);
  Press(board.Child(2).Position()), Move(board.Child(2).Position() + Vec(0.3, 0)), Lift();
  Press(board.Child(3).Position()), Lift(), Frames(700);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, TapsMayMoveSlightlyAndDragsMayLastASingleFrame) {
  Begin("0,0,1,1;0,0,1,1;0,0,2,2;0,0,2,2");
  for (int tube : {0, 1}) {
    const Vec place = board.Child(tube).Position();
    Press(place), Flick(place + Pixels(30, 0)), Frames(30);
  }
  Press(board.Child(2).Position()), Flick(board.Child(3).Position()), Frames(300);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, TapMayEndBesideItsTube) {
  Begin("0,0,1,1;0,0,1,1");
  for (int tube : {0, 1}) {
    const Vec outward(tube == 0 ? -1 : 1, 0), edge = board.Child(tube).Position() + outward * 0.5f;
    Press(edge), Flick(edge + outward * 0.3f), Frames(30);
  }
  Frames(240);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, ImpatientTapDoesNotLowerTubeThatHasJustRisen) {
  Begin("0,0,0,1;0,0,0,1;0,0,1,1");
  BeginToPour(0, 1), Frames(20);
  const Node busy = board.Child(1);
  const Vec home = busy.Position();
  Press(home), Lift();
  ASSERT_TRUE(Soon([=] { return busy.Position().y > home.y + 0.1f; }));
  Press(home), Lift(), Frames(30);
  EXPECT_GT(busy.Position().y, home.y + 0.1f);
  Press(home), Lift(), Frames(30);
  ExpectNear(busy.Position(), home);
}

TEST_F(Water, FootOfLiftedTubeIsNotTheTubeBelow) {
  Begin("0,0,1,1;0,0,0,2;0,0,0,3;0,0,0,4;0,0,0,0;0,0,0,0;0,0,0,0;0,0,0,0");
  const Node lifted = board.Child(0);
  const Rect glass = lifted.Get<Collider>()->Bounds();
  const Vec home = lifted.Position(), foot(home.x, glass.y + 0.05f);
  for (bool isLifted : {true, false}) {
    Press(foot), Lift(), Frames(60);
    EXPECT_EQ(lifted.Position().y > home.y + 0.1f, isLifted);
  }
  EXPECT_TRUE(lifted.Get<TubeScript>()->IsAtRest());
}

TEST_F(Water, DragEndingBehindSettingsIsIgnored) {
  Begin("0,0,1,1;0,0,1,1;0,0,2,2;0,0,2,2");
  Press(board.Child(0).Position()), Move({0, 0}), ViewController::ShowView("GameSettingView"), Frames(30), Lift();
  ViewController::CloseView("GameSettingView"), Frames(60);
  Pour(2, 3), Pour(0, 1), Frames(120);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, DragPoursEvenIfAnotherTubeIsLifted) {
  Begin("0,0,1,1;0,0,1,1;0,0,2,2;0,0,2,2");
  Press(board.Child(2).Position()), Lift(), Frames(30);
  Drag(0, 2), Frames(180);  // the colours differ, so nothing is poured
  Drag(0, 1), Frames(180);
  EXPECT_FALSE(IsWonNow());
  Drag(2, 3), Frames(300);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, RapidDragsAreAllHandledDespiteAWrongOne) {
  Begin("0,0,0,1;0,0,0,1;0,0,1,1;0,0,0,2;0,0,2,2;0,0,0,2;0,3,3,3;0,0,0,3");
  for (auto [from, to] : {std::pair(0, 2), {1, 2}, {3, 4}, {5, 2}, {5, 4}, {7, 6}}) Drag(from, to);
  EXPECT_FALSE(IsWonNow());
  Frames(700);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, LevelIsNotWonUntilPlayerPoursEverything) {
  Begin("0,0,1,1;0,0,1,1;0,0,2,2;0,0,2,2;0,0,0,0;0,0,0,0");
  Pour(0, 1), Frames(600);
  EXPECT_FALSE(IsWonNow());
  Pour(2, 3), Frames(120);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, SlippingSecondTapPoursAsGuideShows) {
  Enter("WaterSort", "1");
  board = level.Child("Board");
  Press(board.Child(0).Position()), Lift(), Frames(20);
  Press(board.Child(1).Position()), Move(board.Child(1).Position() + Vec(0.3, 0)), Lift(), Frames(240);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, TappingGuidedTubeTwiceDoesNotBlockPlayer) {
  Enter("WaterSort", "1");
  play::ForgetWin();
  PlayAgain(60);
  board = level.Child("Board");
  BeginToPour(0, 0), Frames(60);
  Press(board.Child(1).Position()), Lift(), Frames(240);
  EXPECT_TRUE(IsWonNow());
}

// A level list may begin with a board that needs several pours. Then no guide must restrict the player.
TEST_F(Water, FirstLevelWithSeveralPoursCanBeWon) {
  Begin("0,0,1,1;0,0,2,2;0,0,2,2;0,0,1,1");
  play::ForgetWin();
  PlayAgain();
  board = level.Child("Board");
  Pour(3, 0), Pour(1, 2), Frames(120);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, LastPourCannotBeUndoneWhileItRuns) {
  for (auto [from, to] : {std::pair(2, 3), {1, 2}, {1, 3}, {2, 1}, {0, 2}, {0, 1}, {0, 2}}) Pour(from, to);
  BeginToPour(0, 1), Frames(1);
  Push("Undo");
  EXPECT_FALSE(play::Find("AdForm"));
  Frames(240);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(Water, PictureModeCapturesEveryLevel) {
  GameController::ResetGameState();
  const Rect usual = Screen();
  SetScreen(225, 487);
  draw::Open(draw::Display::Hidden, {225, 487});
  GameData::BindWaterSortLevelData(R"({"levels": [{"id": "A", "lanes": "1,1,1,1;0,0"}, {"id": "B", "lanes": "2,2"}]})");
  Json settings = Json::Object();
  settings["takesPictures"] = true;
  settings["WaterSort"] = "A";
  level = inside::CreateScene("WaterSort", inside::Object::Must(stage), &settings)->Handle();
  level.Get<BaseController>()->Init(), Frames(60);
  SetScreen(int(usual.width), int(usual.height));
  EXPECT_EQ(level.Child("Board").ChildCount(), 1) << "the last level's board should be shown";
  EXPECT_GT(GameRecordManager::TextureBefore().width, 0);
}

}  // namespace
