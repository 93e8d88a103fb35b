// Every board can be cleared within its moves. Also: quick taps, running out of moves, hammer and bomb, broken files.
#include <sstream>

#include "data/user_data.h"
#include "engine/assets/package.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/tap_away/TapToUnlock/tap_manager.h"

namespace {

using namespace TapAway;

// Splits at any white space. The empty braces stand for the iterator that marks the end of the
// stream.
std::vector<std::string> WordsOf(const std::string& text) {
  std::istringstream words(text);
  return {std::istream_iterator<std::string>(words), {}};
}

// Taps pieces by name. A piece is named after the cell where it starts, column letter first, and
// keeps that name after it has moved: a1 may stand in the fourth column.
struct Tapping : InLevel {
  using InLevel::InLevel;
  // Presses where the piece is now, so it also hits one in flight. No frame passes between press
  // and lift, nor between two taps in a row.
  void Tap(const std::string& name) { Press(level.Child(name).Position()), Lift(); }
};

struct Blocks : Tapping {
  Blocks() : Tapping("TapAway") {}
  // EnterFile replaces the global level data, so the real levels are bound again for the tests
  // that follow.
  ~Blocks() override { GameData::BindTapAwayLevelData(inside::ReadText("TapAway_Level.json")); }

  void Enter(const std::string& id) { InLevel::Enter("TapAway", id); }
  void EnterFile(const Json& file) {
    GameData::BindTapAwayLevelData(R"({"Levels": ["Guided", "Own"], "Own": )" + file.ToText() + "}");
    Enter("Own");
  }
  // One string per row, from top to bottom, and one character per cell: arrows for blocks, @ for a
  // rotating block, a dot for an empty cell.
  void EnterRows(const std::vector<std::string>& rows) { EnterFile(WriteLevel(Board::FromRows(rows), "")); }

  Ref<TapManager> Manager() const { return level.Child("Board").Get<TapManager>(); }
  static int Moves() { return std::stoi(play::TextOf(play::Find("MovesText"))); }
  // The label is read only once, and the loop then counts by itself. So the named block must be
  // blocked, and every tap on it must cost exactly one move.
  void WasteMovesOn(const std::string& name, int left) {
    for (int moves = Moves(); moves > left; moves--) Tap(name), Frames(3);
  }
  void Push(const std::string& button) { InLevel::Push(play::Find(button)); }
  void ExpectIn(const std::string& name, Cell cell) { ExpectNear(level.Child(name).LocalPosition(), PlaceOf(cell)); }
};

// Replays the stored taps on the board data alone, without frames or touches. Rotating blocks stay
// on the board, so only the arrows must be gone at the end.
TEST_F(Blocks, StoredSolutionClearsEveryBoard) {
  ASSERT_GE(GameData::tapAwayLevelList().size(), 150);
  for (const std::string& id : GameData::tapAwayLevelList()) {
    const Json& file = *GameData::tapAwayJsonData().Find(id);
    Board board = ReadLevel(file).value().board;
    const std::vector<std::string> taps = WordsOf(*file.Find("Check_Answer_Main")->Text());
    EXPECT_LE(taps.size(), board.pieces.size()) << id;
    for (const std::string& tap : taps) {
      // Looks the piece up by its home, because a turn moves pieces to other cells while the
      // stored taps keep naming the cells where they began.
      auto found = std::ranges::find(board.pieces, tap, [](const auto& entry) { return entry.second.home.Name(); });
      ASSERT_NE(found, board.pieces.end()) << id << " " << tap;
      // A copy, since Turn and erase change the entry that was found.
      const auto [cell, piece] = *found;
      ASSERT_TRUE(piece.kind == Piece::Rotate ? board.Turn(cell) : board.CanLeave(cell, piece.direction)) << id << tap;
      if (piece.kind == Piece::Arrow) board.pieces.erase(cell);
    }
    EXPECT_EQ(board.Count(Piece::Arrow), 0) << id;
  }
}

// Plays the stored solution through the real level, one tap at a time, and lets everything come to
// rest before the next tap.
TEST_F(Blocks, TheLastBoardIsWonByTouch) {
  const std::string id = GameData::tapAwayLevelList().back();
  Enter(id);
  for (const std::string& tap : WordsOf(*GameData::tapAwayJsonData().Find(id)->Find("Check_Answer_Main")->Text())) {
    Tap(tap);
    Frames(level.Child(tap).Get<RotateItem>() ? 65 : 1);
    ASSERT_TRUE(Soon([this] { return !Manager()->IsAnyMoving(); }));
  }
  EXPECT_TRUE(Soon(IsWonNow));
}

// Taps while earlier blocks are still flying. Blocks must wait for each other, and none may stop if its way will soon
// be free.
TEST_F(Blocks, QuickTapsClearBoardsWithRotatingBlocks) {
  // Nine frames between taps are too few for a block to be gone, so later taps meet blocks that
  // are still under way or turning.
  for (const char* id : {"Main_level_70", "Main_level_150"}) {
    Enter(id);
    for (const std::string& tap : WordsOf(*GameData::tapAwayJsonData().Find(id)->Find("Check_Answer_Main")->Text()))
      Tap(tap), Frames(9);
    EXPECT_TRUE(Soon(IsWonNow)) << id;
  }
}

// Two columns are 0.686 apart. Nine columns shrink to 4/9 each, four units in all. The row stays
// centred: a1 of nine lies 8 / 2 * 4/9 = 1.78 left of the middle.
TEST_F(Blocks, AWideBoardShrinksToFit) {
  for (auto [row, width] : {std::pair("^^", 0.686f), {"^^^^^^^^^", 4 / 9.f}}) {
    EnterRows({row});
    EXPECT_NEAR(level.Child("b1").Position().x - level.Child("a1").Position().x, width, 0.001);
    EXPECT_NEAR(level.Child("a1").Position().x, -width * float(std::string(row).size() - 1) / 2, 0.001);
  }
}

// Writes a board and reads it back. In the first one, columns b and c are empty; if the reader
// closed up such gaps, d1 would come back as b1.
TEST_F(Blocks, EmptyColumnsAndRowsKeepTheirPlace) {
  for (const std::vector<std::string>& rows : {std::vector<std::string>{"^..^^"}, {"^.^.^", "^...."}}) {
    const Board board = Board::FromRows(rows);
    EXPECT_EQ(ReadLevel(WriteLevel(board, "")).value().board.pieces, board.pieces) << rows[0];
  }
}

TEST_F(Blocks, BlockThatIsSlightlyOutOfLineKeepsItsColumn) {
  const Board board = Board::FromRows({"^.^.^", "^.^.."});
  Json level = WriteLevel(board, "");
  Json& x = level["position_2"]["POSX"];
  // Moves the second piece sideways by one unit of the file, which must not be taken for a column
  // of its own.
  x = *x.Int() + 1;
  EXPECT_EQ(ReadLevel(level).value().board.pieces, board.pieces);
}

// The block at e1 stops a1 in the fourth column, x = 3. The second tap only bumps, yet it costs a
// move too: 10 - 2 = 8.
TEST_F(Blocks, BlockStopsAtTheNextAndEachTapCostsAMove) {
  EnterRows({">...^", ".^..."});
  EXPECT_EQ(Moves(), 10);
  Tap("a1"), Frames(60);
  ExpectIn("a1", {3, 0});
  Tap("a1"), Frames(30);
  ExpectIn("a1", {3, 0});
  EXPECT_EQ(Moves(), 8);
}

// Once a1 and b1 have left, d1 is held by the rotating block c1, and d2 by d1. Turning c1 carries
// d1 down to c2, which opens the way for d2, so no turn is due any more.
TEST_F(Blocks, RotatingBlockIsSuggestedOnceNothingElseHelps) {
  EnterRows({"^v@<", "...^"});
  EXPECT_FALSE(Manager()->DueTurner());
  Tap("a1"), Tap("b1"), Frames(60);
  EXPECT_EQ(Manager()->DueTurner(), level.Child("c1"));
  Tap("c1"), Frames(70);
  EXPECT_FALSE(Manager()->DueTurner());
}

// After the tap, the pointer slides over b1 without a press. Five of six blocks must remain.
TEST_F(Blocks, TapMovesOnlyTheTappedBlock) {
  EnterRows({"^^^", "^^^"});
  Tap("a1"), Move(level.Child("b1").Position()), Frames(90);
  EXPECT_EQ(Manager()->GetRemindingItem(), 5);
  EXPECT_EQ(Moves(), 12);
}

// Four empty cells lie between the two blocks. Each covers two of them, so they meet at x = 2 and
// x = 3.
TEST_F(Blocks, CollidingBlocksEndInSeparateCells) {
  EnterRows({">....<", ".^...."});
  Tap("a1"), Tap("f1"), Frames(60);
  ExpectIn("a1", {2, 0});
  ExpectIn("f1", {3, 0});
}

// The paths cross in cell d2. The second tap comes 0 to 29 frames after the first, to try many
// timings of the crossing, and no bump may be heard in any of them.
TEST_F(Blocks, CrossingBlocksDoNotStopEachOther) {
  for (int frames = 0; frames < 30; frames++) {
    EnterRows({".^^v", ">..."});
    Tap("a2"), Frames(frames), Tap("d1"), Frames(120);
    EXPECT_FALSE(level.Child("a2")) << frames;
    EXPECT_FALSE(level.Child("d1")) << frames;
  }
  EXPECT_FALSE(Hears("error"));
}

TEST_F(Blocks, SecondTapOnFlyingBlockCostsNoMove) {
  EnterRows({"^", "^"});
  Tap("a1"), Tap("a1"), Frames(2);
  EXPECT_EQ(Moves(), 8);
}

// The block a2 has gathered speed for six frames when d2 sets out, so it reaches d2 before the way
// is free and must stay on the board.
TEST_F(Blocks, BlockCatchingUpWithAnotherStopsBehindIt) {
  EnterRows({"^^", ">..>"});
  Tap("a2"), Frames(6), Tap("d2"), Frames(120);
  EXPECT_TRUE(level.Child("a2"));
  EXPECT_FALSE(level.Child("d2"));
}

// A turn moves the neighbours clockwise by a quarter: b1 from above to the right, a2 from the left
// to above. The second tap falls into the turn and must neither turn them further nor cost a move.
TEST_F(Blocks, RotationMovesNeighboursAndCannotBeInterrupted) {
  EnterRows({".^", "<@"});
  Tap("b2"), Frames(25);
  Tap("b2"), Frames(60);
  ExpectIn("b1", {2, 1});
  ExpectIn("a2", {1, 0});
  EXPECT_EQ(Moves(), 9);
  std::string links;
  // Joins the names of the visible links, which must now point to the new places of the
  // neighbours, above and to the right.
  for (Node link : level.Child("b2/Links").Children()) links += link.IsShown() ? link.Name() : "";
  EXPECT_EQ(links, "UpLineRightLine");
}

// A tap during the turn is kept for later and paid for when the block sets out. Two taps on b1
// count as one: 11 moves during the turn, 10 after it.
TEST_F(Blocks, BlockTappedDuringARotationLeavesAfterwards) {
  for (int frames : {1, 25, 50}) {
    EnterRows({".^", "<@", "^^"});
    Tap("b2"), Frames(frames);
    Tap("b1"), Tap("b1"), Frames(2);
    EXPECT_EQ(Moves(), 11) << frames;
    Frames(130);
    EXPECT_FALSE(level.Child("b1")) << frames;
    EXPECT_EQ(Moves(), 10) << frames;
  }
}

// The block a1 first comes down to {0, 1}, right above the rotating block. Only then does the turn
// take it along, a quarter clockwise, to {1, 2}.
TEST_F(Blocks, RotationWaitsForAMovingNeighbour) {
  EnterRows({"v.", "..", "@^"});
  Tap("a1"), Frames(2), Tap("a3"), Frames(150);
  ExpectIn("a1", {1, 2});
}

// The bomb at b2 covers a1 to c3. Eight of the eleven arrows go, and c3 stays as the fourth child.
// The taps on c3 before and on d1 after the strike must change nothing.
TEST_F(Blocks, BombClearsNineCellsExceptRotatingBlocksAndCostsNoMove) {
  EnterRows({"^^^^", "^^^^", "^^@^"});
  Manager()->armed = TapManager::Prop::Bomb;
  Tap("c3"), Tap("b2"), Tap("d1"), Frames(100);
  EXPECT_EQ(Manager()->GetRemindingItem(), 3);
  EXPECT_EQ(Manager().ChildCount(), 4);
  EXPECT_EQ(Moves(), 19);
}

// The block is already on its way out when the hammer hits it. If it were counted for both, none
// would remain and the level would be won with b1 still there.
TEST_F(Blocks, BlockHammeredInFlightCountsOnce) {
  EnterRows({"<^"});
  Tap("a1"), Frames(8);
  Manager()->armed = TapManager::Prop::Hammer;
  Tap("a1"), Frames(130);
  EXPECT_EQ(Manager()->GetRemindingItem(), 1);
  EXPECT_FALSE(IsWonNow());
}

TEST_F(Blocks, ReplayResetsFlyingBlocksAndHammerAndRestoresMoves) {
  EnterRows({"^^"});
  Tap("a1");
  Manager()->armed = TapManager::Prop::Hammer;
  Tap("b1"), Push("ReplayNut"), Frames(150);
  EXPECT_EQ(Manager()->GetRemindingItem(), 2);
  EXPECT_EQ(Manager()->armed, TapManager::Prop::None);
  EXPECT_EQ(Moves(), 10);
  EXPECT_FALSE(IsWonNow());
}

TEST_F(Blocks, TheLastMoveWinsIfItsBlockLeaves) {
  EnterRows({">^"});
  WasteMovesOn("a1", 2);
  Tap("b1"), Frames(60), Tap("a1"), Frames(2);
  EXPECT_FALSE(GameController::IsLost());
  EXPECT_TRUE(Soon(IsWonNow));
}

// The block a1 runs until the rotating block at f1 stops it. The loss must wait for that, since
// the block might still have left the screen.
TEST_F(Blocks, TheLastMoveLosesWhenItsBlockStops) {
  EnterRows({">^...@"});
  WasteMovesOn("a1", 2);
  Tap("b1"), Frames(60), Tap("a1"), Frames(2);
  EXPECT_FALSE(GameController::IsLost());
  Frames(40);
  EXPECT_TRUE(GameController::IsLost());
}

// Replay is pressed while the last block is still running. What becomes of that block must not end
// the new game.
TEST_F(Blocks, ReplayAfterLastMoveIsLostOnlyWhenNewMovesRunOut) {
  EnterRows({">^...@"});
  WasteMovesOn("a1", 2);
  Tap("b1"), Frames(60), Tap("a1"), Push("ReplayNut"), Frames(60);
  ASSERT_FALSE(GameController::IsLost());
  WasteMovesOn("a1", 0), Frames(10);
  EXPECT_TRUE(GameController::IsLost());
}

// Unlike in the tests where b1 has 60 frames to leave, it is still in flight when a1 spends the
// last move.
TEST_F(Blocks, TwoFlyingBlocksStillWinAfterLastMove) {
  EnterRows({">^"});
  WasteMovesOn("a1", 2);
  Tap("b1"), Frames(8), Tap("a1");
  EXPECT_TRUE(GameController::IsLost());
  EXPECT_TRUE(Soon(IsWonNow));
}

// Two of the three moves clear the arrows. The tap on the rotating block then spends the last one,
// which must not turn the win into a loss.
TEST_F(Blocks, ClearedBoardCannotRunOutOfMoves) {
  EnterRows({">^", "@."});
  WasteMovesOn("a1", 3);
  Tap("b1"), Frames(8), Tap("a1");
  ASSERT_TRUE(Soon([this] { return Manager()->GetRemindingItem() == 0; }));
  Tap("a2"), Frames(3);
  EXPECT_FALSE(GameController::IsLost());
  EXPECT_TRUE(Soon(IsWonNow));
}

// The seven empty cells keep a1 running long enough for the hammer to be picked and to hit it
// before it stops.
TEST_F(Blocks, HammerCanClearLastBlockAfterMovesRunOut) {
  UserData::HasUnlockTapAwayHammer = true, UserData::TapAwayHammerCount = 1;
  EnterRows({">^.......@"});
  WasteMovesOn("a1", 2);
  Tap("b1"), Frames(60), Tap("a1"), Push("Tools/Hammer"), Tap("a1"), Frames(40);
  EXPECT_FALSE(GameController::IsLost());
  EXPECT_TRUE(Soon(IsWonNow));
}

TEST_F(Blocks, HammerIsUsedUpOnlyWhenItStrikes) {
  for (bool strikes : {false, true}) {
    UserData::HasUnlockTapAwayHammer = true, UserData::TapAwayHammerCount = 1;
    EnterRows({"^^"});
    // Picks the hammer and starts again without striking, which must not use it up.
    Frames(30), Push("Tools/Hammer"), PlayAgain(30);
    Tap("a1"), Frames(60);
    // Here b1 is sent off before the hammer is picked, so the level is won with nothing left to
    // strike, and the hammer must be kept.
    if (!strikes) Tap("b1");
    Push("Tools/Hammer"), Frames(2);
    EXPECT_EQ(Manager()->armed, TapManager::Prop::Hammer);
    if (strikes) Tap("b1");
    EXPECT_TRUE(Soon(IsWonNow));
    EXPECT_EQ(UserData::TapAwayHammerCount, strikes ? 0 : 1);
  }
}

// The tap on b1 is still waiting for the turn to end when the hammer is picked. It must make b1
// run, not strike it.
TEST_F(Blocks, QueuedTapDoesNotUseAHammerPickedLater) {
  UserData::HasUnlockTapAwayHammer = true, UserData::TapAwayHammerCount = 1;
  EnterRows({".^", "<@"});
  Frames(30), Tap("b2"), Frames(5), Tap("b1"), Push("Tools/Hammer"), Frames(150);
  EXPECT_FALSE(level.Child("b1"));
  EXPECT_EQ(Manager()->armed, TapManager::Prop::Hammer);
}

// Both blocks are already leaving when the bomb is asked for, and in the first round the level is
// closed as well. The bomb can no longer be used there, so it must be added to the stock.
TEST_F(Blocks, BombPaidTooLateIsKeptForNextLevel) {
  for (bool isLeft : {true, false}) {
    UserData::HasUnlockTapAwayBomb = true, UserData::TapAwayBombCount = 0;
    EnterRows({"^^"});
    Frames(30), Tap("a1"), Tap("b1"), Push("Tools/Bomb");
    if (isLeft) GameController::ResetGameState();
    Frames(300);
    EXPECT_EQ(UserData::TapAwayBombCount, 1) << isLeft;
  }
}

// The first tap moves a block into a ring of four blocks, in which each block is in the way of another.
TEST_F(Blocks, JammedBoardRunsOutOfMovesAndCanBeRetried) {
  // The block a1 stops at b1 and faces c1, which faces c2, which faces b2, which faces b1.
  EnterRows({">.v", ".^<"});
  Tap("a1"), Frames(60);
  WasteMovesOn("b2", 0);
  EXPECT_EQ(Manager()->GetRemindingItem(), 4);
  Frames(60), Push("TapAwayFailedView/Replay"), Frames(120);
  // Replay builds a new level object, so the old node must not be used any longer. This time b2
  // goes first, while b1 is still empty, and then each block frees the next.
  level = GameController::CurrentGameObj();
  for (const char* name : {"b2", "c2", "c1", "a1"}) Tap(name), Frames(30);
  EXPECT_TRUE(Soon(IsWonNow));
}

TEST_F(Blocks, BrokenBoardFileIsRejected) {
  const Json whole = WriteLevel(Board::FromRows({"^^^"}), "");
  std::vector<Json> files{
      whole, whole, whole, Json(3), WriteLevel(Board::FromRows({"^"}), ""), WriteLevel(Board::FromRows({"@O"}), "")};
  // Makes the count disagree with the three pieces, then puts text in place of a number, then puts
  // two pieces in one place. The remaining files are broken as they stand.
  files[0]["Count_Object"] = 4;
  files[1]["position_2"]["POSY"] = "high";
  files[2]["position_3"] = *whole.Find("position_1");
  for (const Json& file : files) {
    EnterFile(file);
    Press({0, 0}), Lift(), Frames(40);
    // Takes the error count and sets it back to zero, so that each file must report exactly one
    // error of its own.
    EXPECT_EQ(std::exchange(errors, 0), 1) << file.ToText();
    EXPECT_EQ(Manager().ChildCount(), 0);
    EXPECT_FALSE(IsWonNow());
  }
}

TEST_F(Blocks, TesterCanPickAndPlayABoard) {
  GameController::SetTestGame(true);
  Enter("Main_level_5");
  Frames(30), Push("Choice"), Frames(30), Push("Option0"), Frames(30);
  EXPECT_EQ(Manager()->GetRemindingItem(), 4);
  Tap("b1"), Frames(60);
  EXPECT_EQ(Manager()->GetRemindingItem(), 3);
  // The switch is global, so it is turned off for later tests. The checks above don't end the test
  // when they fail, so this line is still reached.
  GameController::SetTestGame(false);
}

TEST_F(Blocks, TesterLevelPickerAlsoWorksForWaterSort) {
  GameController::SetTestGame(true);
  GameController::ResetGameState();
  play::StartInCategory("WaterSort", GameData::waterSortLevelList()[30].id);
  // Asks for the current level each time, because choosing another level replaces it.
  auto tubes = [] { return GameController::CurrentGameObj().Child("Board").ChildCount(); };
  Frames(30);
  const int before = tubes();
  Push("Choice"), Frames(30), Push("Option1"), Frames(30);
  EXPECT_LT(tubes(), before);
  Push("TapToUnlockSelectLevelView/Close"), Frames(60);
  EXPECT_FALSE(GameController::CurrentGameObj());
  EXPECT_FALSE(ViewController::FindView("TapToUnlockSelectLevelView"));
  EXPECT_TRUE(ViewController::FindView("LevelSelectView"));
  GameController::SetTestGame(false);
}

TEST_F(Blocks, DemoBlockFliesOffByItself) {
  const Node block = stage.CreateFrom("FlyingBlock").Child("Block");
  Frames(25);
  ExpectNear(block.Position(), {0, 0});
  Frames(25);
  EXPECT_LT(block.Position().x, -0.1);
  Frames(70);
  EXPECT_FALSE(block);
}

struct Sheep : Tapping {
  Sheep() : Tapping("SheepTapAway") {}
};

// Sheep can only jam in a ring, each facing the next. So following their directions must never lead back to a cell.
TEST_F(Sheep, SheepCannotBlockEachOtherForever) {
  // Several sheep may cross one cell in different directions, so a cell can have more than one
  // step. Each path is followed until it is nine cells from the middle.
  std::multimap<Cell, Cell> steps;
  for (Ref<Runner> sheep : level.Child("Flock").All<Runner>())
    for (Cell cell = sheep->Home(); std::abs(cell.x) < 9 && std::abs(cell.y) < 9;)
      cell = steps.emplace(cell, cell.Next(sheep->GetDirection()))->second;
  // Each pass below removes the steps that lead to a cell without a further step. Open paths are
  // thus eaten up from their ends, while the steps of a ring would keep each other alive.
  ASSERT_FALSE(steps.empty());
  while (std::erase_if(steps, [&](const auto& step) { return !steps.contains(step.second); }) > 0) continue;
  EXPECT_TRUE(steps.empty());
}

TEST_F(Sheep, OneSheepRunsPerTap) {
  const int before = level.Child("Flock").ChildCount();
  Tap("b1"), Frames(200);
  EXPECT_EQ(level.Child("Flock").ChildCount(), before - 1);
}

TEST_F(Sheep, CameraReturnsAfterBumpsAndEachThumbCounts) {
  const Vec camera = MainCamera().Position(), free = level.Child("b1").Position();
  Tap("b6"), Frames(3);
  EXPECT_NE(MainCamera().Position(), camera);
  // Bumps again while the camera is still shaking. If a shake took the displaced camera for its
  // resting place, the camera would not return exactly.
  Tap("b6"), Tap("a3"), Frames(30);
  EXPECT_EQ(MainCamera().Position(), camera);

  // The first thumb rests on an empty spot and is not lifted. The second one must still make the
  // sheep run.
  Press({0, -10}), Press(free, 1), Frames(10);
  EXPECT_NE(level.Child("b1").Position(), free);
}

}  // namespace
