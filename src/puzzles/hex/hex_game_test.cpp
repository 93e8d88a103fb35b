// Tests the hexagon board by touch, where play scripts aren't precise enough.
#include <filesystem>
#include <fstream>

#include "data/engine_setting.h"
#include "engine/geometry.h"
#include "engine/objects/object.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/hex/base_game.h"
#include "stock/puzzles/hex_lines.h"

namespace QZCommon {
namespace {

// Starts a level and finds its tiles by name. A look keeps its name and its index when it is
// swapped, so a name stands for a tile and not for the cell where it lies now.
struct HexGame : InLevel {
  Ref<BaseGame> game = level.Child("Board").Get<BaseGame>();
  explicit HexGame(const std::string& name) : InLevel(name) {}

  Node Look(const std::string& name) const { return game.Child("Tiles/" + name); }
  // The looks are in the same order as Board::tiles, so the index of a look also finds its state.
  const Hextile& Tile(const std::string& name) const { return game->Rules().tiles[Look(name).Index()]; }
  void Tap(const std::string& name) { Press(Look(name).Position()), Lift(); }
  void Listen() {
    game->SetOperationCallback({game.operator->(), [this](BaseGame::OperationType type, Coordinate at) {
                                  // Entries follow each other without a separator: two turns in
                                  // cell (3, 4) give "turn 34turn 34".
                                  recorded += (type == BaseGame::OperationType::Move ? "move " : "turn ") +
                                              std::to_string(at.x) + std::to_string(at.y);
                                }});
  }

  // Call this when the animations are over. The scale and the draw order show that each raised
  // tile was lowered again, and that fixed tiles have finished fading.
  void ExpectLooksAsTheRulesSay() {
    for (Node look : game.Child("Tiles").Children()) {
      const Hextile& tile = game->Rules().tiles[look.Index()];
      ExpectNear(look.Position(), game->PixelsOf(tile.coordinate) * (9 / 1218.f));
      EXPECT_LT(AngleBetween(look.Angles(), {0, 0, tile.angle}), 0.1) << look.Name();
      EXPECT_EQ(look.Scale().x, 1);
      EXPECT_EQ(look.Order(), tile.canOperate ? 2 : 1) << look.Name();
    }
  }
};

struct HexHeart : HexGame {
  HexHeart() : HexGame("HexPuzzle_1") {}
};
struct HexButterfly : HexGame {
  HexButterfly() : HexGame("HexPuzzle_2") {}
};
struct HexBoat : HexGame {
  HexBoat() : HexGame("HexPuzzle_4") {}
};

TEST_F(HexHeart, GuideIsShownOnlyOnceEver) {
  for (bool isNew : {true, false}) {
    GameController::ResetGameState();
    // Removed only in the first round, so the second finds what the first has stored.
    if (isNew) EngineSetting::Remove("ShowHexPuzzleGuide_0");
    play::Start("HexPuzzle_1");
    Frames(2);
    EXPECT_EQ(bool(ViewController::FindView("GuideForm")), isNew);
  }
}

TEST_F(HexHeart, TileRotatesAtEachTapEvenWhileRotating) {
  Listen();
  const int before = Tile("3-4").angle;
  Press(Look("3-4").Position());
  // Checked before lifting, because the turn already happens on touch.
  EXPECT_EQ(Tile("3-4").angle, before - 60);
  Lift();
  // No frames have passed, so this tap meets a turn that has hardly begun; the rules must count
  // both.
  Tap("3-4");
  EXPECT_EQ(Tile("3-4").angle, before - 120);
  EXPECT_EQ(recorded, "turn 34turn 34");
  // At 60 frames a second a turn of 0.35 s takes 21 frames.
  Frames(25);
  ExpectLooksAsTheRulesSay();
  game->SetTailRotateOrientation(false);
  Tap("3-4");
  EXPECT_EQ(Tile("3-4").angle, before - 60);
}

TEST_F(HexHeart, TileRotatesDespiteRestingThumb) {
  const int before = Tile("3-4").angle;
  // The first finger stays down beside the tiles while a second one, with index 1, touches the
  // tile.
  Press({0, -8}), Frames(20);
  Press(Look("3-4").Position(), 1);
  EXPECT_EQ(Tile("3-4").angle, before - 60);
}

TEST_F(HexHeart, LineIsCreatedForTwoEdgesAndColourIndexIsLimited) {
  const HexColors colors({.LineColors = {"#f00,#800", "#00f"}});
  Ref<BaseHextile> tile = Look("3-4").Get<BaseHextile>();
  Node piece = GenerateLineFromDirection(tile, BaseHex::Direction::Right, BaseHex::Direction::Left, 0, colors);
  EXPECT_EQ(piece.Name(), "0-Straight");
  EXPECT_EQ(inside::Object::Must(piece.Child(1)).color, Color("#800"));
  // Index 9 is past the two colours, so the last one is used.
  RefreshLineColor(tile, "0-Straight", 9, colors);
  EXPECT_EQ(inside::Object::Must(piece.Child(0)).color, Color("#00f"));
}

TEST_F(HexButterfly, FlickSwapsTilesOfAGroupAndOtherDropsReturn) {
  Listen();
  const Coordinate from = Tile("0-5").coordinate, to = Tile("5-5").coordinate;
  // Drops on a tile that can't be swapped with this one, on a place away from the tiles, and 40
  // pixels from the start. None may count as a swap, nor as a tap that turns the tile.
  for (Vec drop : {Look("1-6").Position(), Vec(0, -7), Look("0-5").Position() + Pixels(40, 0)}) {
    Press(Look("0-5").Position());
    Flick(drop);
    Frames(25);
    ExpectLooksAsTheRulesSay();
  }
  EXPECT_EQ(recorded, "");
  Press(Look("0-5").Position());
  Flick(Look("5-5").Position());
  // The move is reported with the cell that the tile has left, not with the one it has reached.
  EXPECT_EQ(recorded, "move " + std::to_string(from.x) + std::to_string(from.y));
  EXPECT_TRUE(Tile("0-5").coordinate == to && Tile("5-5").coordinate == from);
  Frames(25);
  ExpectLooksAsTheRulesSay();
}

TEST_F(HexButterfly, SlidingTileCanBeSwappedAndPickedUp) {
  const Coordinate from = Tile("0-5").coordinate, to = Tile("5-5").coordinate;
  const Vec first = Look("0-5").Position(), second = Look("5-5").Position();
  // A slide takes 0.3 s, or 18 frames, so after 4 the tile is still on its way. The rules have
  // already exchanged the cells, and the look is picked up wherever it is.
  Press(first), Flick(second), Frames(4);
  Press(Look("0-5").Position()), Flick(first), Frames(4);
  EXPECT_TRUE(Tile("0-5").coordinate == from && Tile("5-5").coordinate == to);
  Frames(25);
  ExpectLooksAsTheRulesSay();
}

TEST_F(HexButterfly, WobblyTapStillRotatesAMovableTile) {
  const int before = Tile("0-5").angle;
  const Vec place = Look("0-5").Position();
  // The finger ends about 18 pixels from where it started, which is still a tap, and the tile must
  // not follow it.
  Press(place), Move(place + Pixels(6, -4)), Move(place + Pixels(14, -11));
  ExpectNear(Look("0-5").Position(), place);
  Lift();
  EXPECT_EQ(Tile("0-5").angle, before - 60);
}

TEST_F(HexButterfly, LockedTileCannotBeSwappedEvenWithinItsGroup) {
  game->ExitGame();
  game->UpdateGame(5s);  // has no effect: time isn't counted while there is no board
  game->StartGame({level.Child("Tile"), level.Child("Endpoint"), level.Child("Hollow")},
                  *ReadAs<LevelConfigData>(R"({"Tiles": [
                    {"Coordinate": [2, 4], "MovableGroup": 1, "Lines": []},
                    {"Coordinate": [4, 4], "MovableGroup": 1, "Lines": [], "LockedGroup": 1}]})",
                                           "two tiles"),
                  {});
  game->UpdateGame(2s);
  // Only the 2 s after the start count, not the 5 s before it.
  EXPECT_EQ(game->GameElapseTime(), 2s);
  Listen(), Frames(1);
  // Both tiles are in movable group 1, so the lock alone prevents the swap. After 8 frames the
  // shake of 0.3 s is still running.
  Press(Look("2-4").Position()), Flick(Look("4-4").Position()), Frames(8);
  EXPECT_GT(AngleBetween(Look("4-4").Angles(), {}), 0.1) << "the locked tile should shake";
  Frames(25);
  EXPECT_EQ(recorded, "");
  ExpectLooksAsTheRulesSay();
}

TEST_F(HexHeart, MissingOrBrokenBoardFileLeavesAnEmptyLevel) {
  namespace fs = std::filesystem;
  const fs::path package = fs::absolute("resources_without_boards");
  fs::remove_all(package);
  fs::create_directories(package / "HexPuzzle");
  // Links everything except the boards, so that the rest of the level loads as usual.
  for (const fs::path& file : fs::directory_iterator(fs::absolute("resources")))
    if (file.filename() != "HexPuzzle") fs::create_symlink(file, package / file.filename());
  inside::OpenPackage(package);
  for (bool isThere : {false, true}) {
    // The text breaks off in the middle of a record. The temporary stream is closed at the end of
    // the statement, so the file is written before the level starts.
    if (isThere) std::ofstream(package / "HexPuzzle/Finish1.json") << R"({"Tiles": [{"Coordinate": [3, 4], "Li)";
    GameController::ResetGameState();
    play::Start("HexPuzzle_1");
    // Touches the empty board and waits, since a board without tiles must not count as solved
    // either.
    Frames(5), Press({}), Lift(), Frames(90);
    EXPECT_EQ(GameController::CurrentGameObj().Child("Board").ChildCount(), 0);
    EXPECT_FALSE(IsWonNow());
  }
  // The open package outlasts this test, so the usual one has to be restored before the folder is
  // removed.
  inside::OpenPackage("resources");
  fs::remove_all(package);
}

TEST_F(HexBoat, LinkedTilesRotateTogetherAndLockedTilesDoNot) {
  EXPECT_FLOAT_EQ(game.Scale().x, 0.9) << "the board should be smaller, since its keys lie in the corners";
  const int before = Tile("5-2").angle;
  for (const char* name : {"1-2", "3-4", "3-4", "2-3"}) Tap(name);
  // This tile isn't tapped itself; it is turned by a tap on a tile linked to it.
  EXPECT_EQ(Tile("5-2").angle, before - 60);  // not yet 0: the angle of a finished straight line is corrected later
  Frames(100);
  EXPECT_TRUE(Tile("3-4").angle == 0 && Tile("2-3").angle == 0);
  ExpectLooksAsTheRulesSay();
}

TEST_F(HexButterfly, HintFixesTilesThatAreRotatingOrHeld) {
  game->SetCompletedCallback(Tell("solved"));
  Tap("0-5");
  Tap("1-6");
  Press(Look("5-5").Position());
  Move({0, -7});
  // Asks for as many tiles as there are, which solves the board while two tiles are turning and a
  // third is held away from its place.
  game->Tips(game->TotalHexCount());
  // Letting go afterwards must not move or turn the tile that the hint has fixed.
  Lift();
  Frames(100);
  ExpectLooksAsTheRulesSay();
  Frames(50);
  EXPECT_EQ(recorded, "solved");
}

TEST_F(HexButterfly, ASolvedBoardCannotBeLeftWhileItFades) {
  auto tapBack = [this] {
    Push(play::Find("InGameView/Back")), Frames(1);
    return bool(ViewController::FindView("GameSettingView"));
  };
  // Shows that the button works before the board is solved; otherwise the last check would prove
  // nothing.
  EXPECT_TRUE(tapBack());
  ViewController::CloseView("GameSettingView");
  game->Tips(game->TotalHexCount());
  // 0.35 s for the turn and 1 s for the fade are about 81 frames. Three more reach the moment when
  // the fade is over, but the win isn't declared yet.
  Frames(int((BaseHextile::turnTime + BaseHextile::fadeTime).count() * 60) + 3);
  EXPECT_FALSE(IsWonNow() || tapBack());
}

TEST_F(HexButterfly, TheTimeCannotRunOutWhileASolvedBoardFades) {
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "HexPuzzle_2", "levelTime": 2}]})");
  Enter("CalmoGame", "HexPuzzle_2");
  // Entering the level again creates a new board, so the old reference can't be used.
  game = level.Child("Board").Get<BaseGame>();
  game->Tips(game->TotalHexCount());
  // The limit of 2 s is reached after 120 frames, while the solved board is still on its way to
  // the win.
  Frames(140);
  EXPECT_FALSE(IsWonNow() || ViewController::FindView("TimeUpView"));
  // The level data is shared by all tests, so the usual one is loaded again.
  GameData::BindCalmoGameData(ResManager::Load<std::string>("CalmoGame_Level.json"));
}

TEST_F(HexBoat, HintsAloneOpenTheLockAndWin) {
  for (int hints = 0; hints < 25 && !IsWonNow(); hints++) {
    game->Tips(game->Rules().TipSize());
    // Shorter than a turn, so hints also arrive while earlier ones are still being shown.
    Frames(10);
  }
  Frames(160);
  EXPECT_TRUE(IsWonNow());
}

}  // namespace
}  // namespace QZCommon
