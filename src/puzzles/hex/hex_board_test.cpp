// Tests the rules of the hexagon puzzle, and that each board can be solved: by a player, and by hints alone.
#include <gtest/gtest.h>

#include "data/local_data.h"
#include "engine/assets/package.h"
#include "engine/random.h"
#include "puzzles/hex/board.h"
#include "puzzles/hex/levels.h"
#include "stock/puzzles/hex_lines.h"

namespace QZCommon {
namespace {

using namespace engine;
using Direction = BaseHex::Direction;
using enum BaseHex::Direction;
using Line = LevelTileData::Line;

// In counterclockwise order, so a tile turned by one step counterclockwise moves each edge to the
// next entry. The test of the line ends relies on this.
constexpr Direction edges[] = {RightBottom, Right, RightTop, LeftTop, Left, LeftBottom};

// Throws if both edges are the same, since there is no such line.
Line Piece(Direction from, Direction to, int color = 0) { return LineFromDirection(from, to, color).value(); }
LevelTileData Tile(int x, int y, std::vector<Line> lines) { return {.Coordinate = {x, y}, .Lines = std::move(lines)}; }
LevelTileData Ball(int x, int y, Direction facing) {
  // Directions are measured from straight down, so Right is 90 degrees. An endpoint facing right
  // therefore gets the angle 90 - 210 = -120.
  const int angle = BaseHex::RotationFromDirection(facing, false) - 210;
  return {.Coordinate = {x, y}, .ItemType = 1, .Endpoint = LevelTileData::EndpointData{.Angle = {0, 0, angle}}};
}

// A straight line of tiles between two endpoints
LevelConfigData Row(int tiles) {
  // The tiles come first, so their indices are the same here and in Board::tiles. The endpoints
  // follow: in Row(2) they are records 2 and 3, and a tile appended later is record 4 here, but
  // tile 2 on the board.
  LevelConfigData row;
  for (int x = 1; x <= tiles; x++) row.Tiles.push_back(Tile(x, 0, {Piece(Left, Right)}));
  row.Tiles.insert(row.Tiles.end(), {Ball(0, 0, Right), Ball(tiles + 1, 0, Left)});
  return row;
}

Board Solved(const HexLevel& level) {
  inside::OpenPackage("resources");
  // A missing or unreadable file throws here, which fails the test.
  return Board(LoadLocalDatasSync<LevelConfigData>("HexPuzzle/" + level.file).value());
}

Board Dealt(const HexLevel& level, int seed) {
  Board board = Solved(level);
  // Seeding comes before the shuffle, so the same level and seed give the same deal.
  Random::Seed(seed);
  board.RandomTiles();
  board.OpenDefault(level.presets);
  return board;
}

// Makes a move that is allowed and brings a tile nearer to its place. Returns false if there is none.
bool MakeGoodMove(Board& board) {
  // Takes the first tile that is wrong and may be touched. In its own cell it is turned by one
  // step, elsewhere it is swapped home if the tile lying there allows it; otherwise the next tile
  // is tried.
  for (int i = 0; i < std::ssize(board.tiles); i++) {
    Hextile& tile = board.tiles[i];
    if (tile.Fitted() || tile.inLocking || !tile.canOperate) continue;
    // The tile that now lies in this one's home cell, which is the tile itself if it is at home.
    // Swaps only exchange cells, so there is one to be found.
    auto there = std::ranges::find(board.tiles, tile.origin, &BaseHex::coordinate);
    if (&*there == &tile)
      for (int member : board.TurningWith(i)) board.tiles[member].RotateBaseAngle(true);
    else if (tile.Movable() && there->CanSwap(tile)) board.DoSwap(i, int(there - board.tiles.begin()));
    else continue;
    // Opens locks at once, so that the next move can already use the freed tiles.
    board.CheckHexUnlocked();
    return true;
  }
  return false;
}

bool Solve(Board board) {
  // The limit is needed: if two linked tiles were out of step, turning one right would turn the
  // other wrong, and there would be a move to make forever. The board is a copy, so the caller's
  // isn't played.
  for (int moves = 0; moves < 300 && MakeGoodMove(board);) moves++;
  return board.AreAllLinked();
}

TEST(HexGrid, NeighboursTouchAndLieInTheirDirection) {
  for (bool isFlat : {false, true})
    for (auto layout : {Grid::Layout::EvenColumnEdge, Grid::Layout::OddColumnEdge})
      for (Coordinate at : {Coordinate{3, 3}, {3, 4}, {4, 3}})
        for (int i = 0; i < 7 * 9; i++) {
          const Grid grid = {.layout = layout, .isStandardHex = isFlat};
          const BaseHex cell = grid.CellAt(at), other = grid.CellAt({i % 7, i / 7});
          const Vec way = grid.PositionOf(other.coordinate) - grid.PositionOf(at);
          // The lower limit excludes the cell itself, which isn't its own neighbour.
          ASSERT_EQ(cell.IsNeighbor(other), Length(way) > 0 && Length(way) < 160);
          if (!cell.IsNeighbor(other)) continue;
          // With x first and y negated, atan2 counts from straight down: a neighbour to the right
          // gives atan2(1, 0), which is 90 degrees.
          const float degrees = WrapAngle({0, 0, std::atan2(way.x, -way.y) * 57.296f}).z;
          EXPECT_NEAR(BaseHex::RotationFromDirection(cell.DirectionTo(other), isFlat), degrees, 0.5);
        }
  EXPECT_LT(Length(Grid().PositionOf({0, 0}) - Vec(-464.869, -772.5)), 0.01);

  BaseHex square = Grid{.layout = Grid::Layout::Square}.CellAt({1, 1});
  EXPECT_EQ(square.layout, BaseHex::CoordinateLayout::Long);
  square.layout = BaseHex::CoordinateLayout::Flush;
  EXPECT_EQ(square.DirectionTo(Grid().CellAt({1, 2})), Top);
  EXPECT_EQ(square.DirectionTo(Grid().CellAt({2, 0})), RightBottom);
  EXPECT_FALSE(BaseHex().IsNeighbor(square));
}

TEST(HexTile, LineConnectsItsTwoEdgesInItsColourAndRotatesWithTile) {
  for (int from = 0; from < 6; from++)
    for (int to = 0; to < 6; to++) {
      ASSERT_EQ(LineFromDirection(edges[from], edges[to], 1).has_value(), from != to);
      if (from == to) continue;
      Hextile tile;
      tile.lines = {Piece(edges[from], edges[to], 1)};
      tile.RotateBaseAngle(false);
      for (int i = 0; i < 36; i++) {
        // A line between edges 0 and 2 joins 1 and 3 after the turn. minmax ignores the order, so
        // both i = 9 (edges 1, 3) and i = 19 (edges 3, 1) must link.
        const bool isJoined = std::minmax({i / 6, i % 6}) == std::minmax({(from + 1) % 6, (to + 1) % 6});
        EXPECT_EQ(tile.CanLink(1, edges[i / 6], edges[i % 6]), isJoined);
        EXPECT_FALSE(tile.CanLink(0, edges[i / 6], edges[i % 6]));
      }
    }
}

TEST(HexTile, HalfTurnFitsOnlyTilesWithUpToThreeStraightLines) {
  const Line straight = Piece(Left, Right), curve = Piece(Left, RightTop);
  // A half turn maps a straight line onto itself, but not a curve. {3, straight} is a vector of
  // three equal lines.
  const std::pair<std::vector<Line>, bool> cases[] = {
      {{straight}, true}, {{3, straight}, true}, {{4, straight}, false}, {{straight, curve}, false}, {{}, false}};
  for (const auto& [lines, fits] : cases) {
    Hextile tile;
    tile.lines = lines;
    // Nine steps instead of three also check that full turns are taken off: 9 * -60 = -540 has to
    // end as -180.
    for (int i = 0; i < 9; i++) tile.RotateBaseAngle(true);
    EXPECT_EQ(tile.angle, -180);
    EXPECT_EQ(tile.Fitted(), fits);
  }
}

TEST(HexBoard, AlternativeArrangementWinsIfEveryLineIsLinked) {
  auto isSolvedWithTwoExchanged = [](const LevelConfigData& level) {
    Board board(level);
    // Both tiles are straight, so the line stays whole although neither is in its place. Only the
    // rule about linked lines can then make the board solved.
    board.DoSwap(0, 1);
    return board.CheckGameCompleted();
  };
  // The spare piece and the spare tile belong to no connection, and the endpoint facing away
  // breaks the line. An endpoint without a connection is accepted at the end of the list
  // (thirdBall), but not at its start (cutOff).
  LevelConfigData sparePiece = Row(2), spareTile = Row(2), facingAway = Row(2), thirdBall = Row(2), cutOff = Row(2);
  sparePiece.Tiles[0].Lines->push_back(Piece(LeftTop, RightTop));
  spareTile.Tiles.push_back(Tile(4, 4, {}));
  facingAway.Tiles.back() = Ball(3, 0, Right);
  thirdBall.Tiles.push_back(Ball(4, 4, Left));
  cutOff.Tiles.insert(cutOff.Tiles.begin(), Ball(4, 4, Left));
  for (const auto& level : {Row(2), thirdBall}) EXPECT_TRUE(isSolvedWithTwoExchanged(level));
  for (const auto& level : {sparePiece, spareTile, facingAway, cutOff}) EXPECT_FALSE(isSolvedWithTwoExchanged(level));
}

TEST(HexBoard, LinkSearchHandlesLoopsAndCrossingLines) {
  const LevelTileData right = Tile(2, 2, {Piece(Left, LeftTop)}), above = Tile(1, 3, {Piece(RightBottom, LeftBottom)});
  // The line goes right, up and back into tile (1, 2) from the top right, where the second piece
  // leads right again. It would circle forever, so the search has to notice this and give up.
  Board loop({.Tiles = {Ball(0, 2, Right), Tile(1, 2, {Piece(Left, Right), Piece(RightTop, Right)}), right, above}});
  EXPECT_TRUE(loop.CheckLink(loop.endpoints[0], true).empty());
  // Now the second piece leads down to another endpoint instead. The path passes (1, 2) twice,
  // which must not be taken for a loop, and has 6 cells: two endpoints, three different tiles and
  // the repeated one.
  Board knot({.Tiles = {Ball(0, 2, Right), Tile(1, 2, {Piece(Left, Right), Piece(RightTop, LeftBottom)}), right, above,
                        Ball(0, 1, RightTop)}});
  EXPECT_EQ(knot.CheckLink(knot.endpoints[0], true).size(), 6u);
  EXPECT_TRUE(knot.AreAllLinked());
}

TEST(HexBoard, HintNeverSuggestsAUselessSwap) {
  LevelConfigData level = Row(2);
  level.Tiles.push_back(Tile(2, 2, {Piece(Left, RightTop)}));
  for (int i : {0, 1, 4}) level.Tiles[i].MovableGroup = 1;
  // Still a straight line, only at another angle, so tiles 0 and 1 can stand in for each other
  // once turned.
  level.Tiles[1].Lines = {{Piece(LeftTop, RightBottom)}};
  Board board(level);
  board.DoSwap(0, 1);
  EXPECT_FALSE(board.ExchangeToMake()) << "two tiles are identical, so no swap helps";
  // Tile 0 goes to (2, 2) and the curve to (2, 0), while tile 1 stays in (1, 0). Exchanging the
  // first two puts everything right.
  board.DoSwap(0, 2);
  const auto exchange = board.ExchangeToMake();
  ASSERT_TRUE(exchange);
  board.DoSwap(exchange->first, exchange->second);
  EXPECT_FALSE(board.ExchangeToMake()) << "one swap should be enough";
}

TEST(HexBoard, LockOpensOnlyWithAllItsKeys) {
  LevelConfigData level = Row(4);
  // The first key must be at 0 degrees in cell (1, 0), the second at 60 in cell (2, 0). The second
  // starts at 0, so the lock stays closed at first.
  for (int i : {0, 1}) level.Tiles[i].BindLocks = {{{.Group = 1, .Angle = {0, 0, 60 * i}, .Coordinate = {i + 1, 0}}}};
  level.Tiles[2].LockedGroup = level.Tiles[4].Endpoint->LockedGroup = 1;
  level.Tiles[3].LockedGroup = 2;
  Board board(level);
  EXPECT_FALSE(board.CheckHexUnlocked());
  EXPECT_FALSE(board.tiles[2].Fitted());
  // 240 is 60 plus a half turn, which is as good as 60 for a straight line. Group 2 has no keys
  // and must stay locked.
  board.tiles[1].angle = 240;
  EXPECT_TRUE(board.CheckHexUnlocked());
  EXPECT_TRUE(board.tiles[2].Fitted() && !board.endpoints[0].inLocking && board.tiles[3].inLocking);
}

TEST(HexBoard, CompleteLinesAndLinkedTilesAreFixedOncePlaced) {
  LevelConfigData level = Row(2);
  for (int x : {2, 4}) level.Tiles.push_back(Tile(x, 4, {Piece(Left, RightTop)})), level.Tiles.back().LinkedGroup = 1;
  Board board(level);
  // Tile 0 is right, but its line is broken by tile 1, so it must not be fixed yet.
  for (int tile : {1, 2, 3}) board.tiles[tile].angle = 60;
  EXPECT_TRUE(board.Settle().empty());
  board.tiles[1].RotateBaseAngle(true);
  EXPECT_EQ(board.Settle(), (std::vector{0, 1}));
  // The two curves touch no line between endpoints, so they are fixed as a linked group that is
  // right as a whole.
  for (int member : board.TurningWith(2)) board.tiles[member].RotateBaseAngle(true);
  EXPECT_EQ(board.Settle(), (std::vector{2, 3}));
  for (const Hextile& tile : board.tiles) EXPECT_FALSE(tile.canOperate);
  EXPECT_TRUE(board.Settle().empty());
}

TEST(HexBoard, InvalidRecordsAreIgnored) {
  // Only the first record is valid. The others have a cell that is taken or outside the board, an
  // incomplete coordinate, no lines, a short rotation, an unknown shape, no endpoint data, an
  // incomplete key or an unknown type.
  auto level = ReadAs<LevelConfigData>(R"({"Tiles": [
    {"Coordinate": [1, 0], "Lines": []}, {"Coordinate": [1, 0], "Lines": []}, {"Coordinate": [7, 0], "Lines": []},
    {"Coordinate": [2], "Lines": []}, {"Coordinate": [2, 0]}, {"Coordinate": [2, 0], "Lines": [{"Rotate": [0]}]},
    {"Coordinate": [2, 0], "Lines": [{"Index": 3, "Rotate": [0, 0, 0]}]}, {"Coordinate": [2, 0], "ItemType": 1},
    {"Coordinate": [2, 0], "Lines": [], "BindLocks": [{"Group": 1}]}, {"Coordinate": [5, 0], "ItemType": 7}]})",
                                       "");
  const Board board(level.value());
  EXPECT_EQ(board.tiles.size() + board.endpoints.size(), 1u);
  // The record of unknown type is in column 5. Halfway between columns 1 and 5 is column 3, whose
  // x is 0.
  EXPECT_NEAR(board.middle, 0, 0.01) << "a cell without an item counts for the board's middle";
}

TEST(HexBoard, HintSolvesALinkedGroupCompletelyOrNotAtAll) {
  LevelConfigData level = Row(3);
  level.Tiles[0].LinkedGroup = level.Tiles[1].LinkedGroup = 1;
  for (int seed = 0; seed < 10; seed++) {
    Random::Seed(seed);
    Board board(level);
    for (Hextile& tile : board.tiles) tile.angle = 60;
    // Works on a copy, so that the next hint starts with all three tiles wrong.
    EXPECT_EQ(Board(board).Tips(2).size(), 2u);
    EXPECT_EQ(board.Tips(1).at(0).tile, 2);
    // What is left is the linked pair, which is too large for a hint of one tile.
    EXPECT_TRUE(board.Tips(1).empty());
    EXPECT_EQ(board.TipSize(), 1);
  }
}

TEST(HexLevels, EveryLevelCanBeSolvedFromEveryDeal) {
  for (const HexLevel& level : hexLevels) {
    SCOPED_TRACE(level.file);
    EXPECT_TRUE(Solved(level).AreAllLinked());
    for (int seed = 0; seed < 20; seed++) {
      const Board board = Dealt(level, seed);
      EXPECT_FALSE(board.CheckGameCompleted());
      EXPECT_EQ(std::ranges::count(board.tiles, false, &Hextile::canOperate), std::ssize(level.presets));
      for (const Hextile& tile : board.tiles) {
        // Both checks work in both directions: the tiles away from home are exactly the movable
        // ones, and the upright ones exactly those that are fixed or locked.
        EXPECT_EQ(tile.coordinate != tile.origin, tile.Movable());
        EXPECT_EQ(tile.angle == 0, !tile.canOperate || tile.inLocking);
      }
      EXPECT_TRUE(Solve(board));
    }
  }
}

TEST(HexLevels, TilesStartWithEvenlyDistributedRotations) {
  std::map<int, int> turns;
  for (int seed = 0; seed < 100; seed++)
    for (const Hextile& tile : Dealt(hexLevels[0], seed).tiles) turns[tile.angle]++;
  // Five angles, 60 to 300: no tile starts upright. This must be checked before the loop below,
  // since reading a missing angle from the map would add it.
  ASSERT_EQ(turns.size(), 5u);
  const int all = int(100 * Dealt(hexLevels[0], 0).tiles.size());
  // Of 1000 tiles, each angle should get 200, give or take 50.
  for (int turn = 60; turn <= 300; turn += 60) EXPECT_NEAR(turns[turn], all / 5, all / 20) << turn;
}

TEST(HexLevels, EveryHintHelpsAndKeepsBoardSolvable) {
  for (const HexLevel& level : hexLevels)
    for (int seed = 0; seed < 8; seed++) {
      SCOPED_TRACE(level.file + " " + std::to_string(seed));
      // Locks are opened after each hint, as the next one may need the freed tiles. A hint that
      // moves nothing ends the test, so the loop can't run forever.
      for (Board board = Dealt(level, seed); !board.CheckGameCompleted(); board.CheckHexUnlocked()) {
        ASSERT_TRUE(Solve(board));
        ASSERT_FALSE(board.Tips(board.TipSize()).empty());
      }
    }
}

}  // namespace
}  // namespace QZCommon
