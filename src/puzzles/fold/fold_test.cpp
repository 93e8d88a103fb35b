// Checks that every sheet can be won and lost, what cuts and folds do to the pieces, and how the level responds to
// taps.
#include <functional>

#include "engine/assets/scene.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/whole_record.h"
#include "stock/foundation/colors.h"
#include "stock/puzzles/fold_authoring.h"

namespace {

using namespace Fold;

// Splits each piece into triangles around its first corner, which needs convex shapes. Overlapping
// layers all count, so folding must not change the sum.
float SizeOf(const Pieces& pieces) {
  float size = 0;
  for (const auto& [shape, area, turns, fold] : pieces)
    for (size_t i = 2; i < shape.size(); i++)
      size += std::abs(Extend::Area(shape[0].position, shape[i - 1].position, shape[i].position));
  return size;
}

// Three areas: the left quarter, the upper quarter, and a strip within the left quarter
FoldJsonData ThreeSides() {
  FoldJsonData data;
  // The direction of a line sets the side that is folded: the first one runs upwards at pixel 128,
  // so its left is the quarter from 0 to 128.
  data.FoldLines = {{{{128, 512}}, {{128, 0}}}, {{{0, 128}}, {{512, 128}}}, {{{32, 512}}, {{32, 0}}}};
  // One triangle serves as the outline of all three areas, because cutting goes by the lines alone
  // and FaultOf only asks for three corners.
  data.AreaEdges.assign(3, {{{{0, 0}}, {{128, 0}}, {{0, 512}}}});
  return data;
}

// The first flap lies on pixels 128 to 256, so the second crease cuts both the sheet and this
// flap. Their upper parts turn over together, which puts the flap's part beneath the sheet's part:
// {0, 2} comes before {1, 1}.
TEST(PaperFoldSheet, FoldCutsAllPiecesOnItsLineAndFlipsThem) {
  Sheet sheet(ThreeSides());
  sheet.CutModel(0), sheet.CutModel(1);
  std::vector<std::pair<int, int>> layers;
  for (const Piece& piece : sheet.AllPieces()) layers.emplace_back(piece.area, piece.turns);
  EXPECT_EQ(layers, (decltype(layers){{-1, 0}, {0, 1}, {0, 2}, {1, 1}}));
  EXPECT_EQ(sheet.FoldAt(ImageToWorldPosition({200, 400})), 1);
  EXPECT_EQ(sheet.FoldAt(ImageToWorldPosition({200, 200})), 2);
  EXPECT_EQ(sheet.FoldAt(ImageToWorldPosition({400, 400})), 0);
}

// The first flap lies on pixels 32 to 64, wholly to the left of the crease at 128. The second fold
// therefore leaves it in place, and pixel 48 still belongs to fold 1.
TEST(PaperFoldSheet, FoldLeavesPiecesThatItsLineDoesNotCross) {
  Sheet sheet(ThreeSides());
  sheet.CutModel(2), sheet.CutModel(0);
  EXPECT_EQ(sheet.FoldAt(ImageToWorldPosition({48, 400})), 1);
}

TEST(PaperFoldSheet, TrimmingRemovesPaperOnTheGivenSideOfALine) {
  // The line at height 600 misses the sheet and must leave it whole. The line at 128 takes off the
  // upper quarter, so 0.75 of the paper is left.
  const Sheet sheet({.PreCutLines = {{{{0, 600}}, {{512, 600}}, {0, 1}}, {{{0, 128}}, {{512, 128}}, {0, 1}}}});
  EXPECT_NEAR(SizeOf(sheet.AllPieces()), 0.75 * sheetSize * sheetSize, 1e-3);
  EXPECT_LT(DepthIn(sheet.AllPieces()[0].shape, ImageToWorldPosition({256, 100})), 0);
}

TEST(PaperFoldSheet, LocksAndDottedLinesDependOnFinishedFolds) {
  FoldJsonData data = ThreeSides();
  data.AreaConstraints = {{0, 1}};
  data.LineConstraints = {{0, {1, true, {{128, 128}}}}, {2, {1, true, {{32, 128}}}}};
  Sheet sheet(data);
  auto state = [&] {
    return std::pair(sheet.IsOpen(1), std::lround(WorldToImagePosition(sheet.DottedLine(1).start).x));
  };
  sheet.CutModel(2);
  EXPECT_EQ(state(), std::pair(false, 32L));
  sheet.CutModel(0);
  EXPECT_EQ(state(), std::pair(true, 128L));
  sheet.Unfold();
  EXPECT_EQ(state(), std::pair(false, 32L));
}

TEST(PaperFoldSheet, BrokenDataIsRefused) {
  EXPECT_EQ(FaultOf(ThreeSides()), "");
  // Each function spoils one thing in valid data. For example, {4, 1} asks for a fourth fold on a
  // sheet with three lines, and {0, 3} names an area one past the last index.
  for (auto spoil : std::initializer_list<void (*)(FoldJsonData&)>{
           [](FoldJsonData& data) { data = {}; }, [](FoldJsonData& data) { data.AreaEdges.pop_back(); },
           [](FoldJsonData& data) { data.AreaEdges[1] = {}; }, [](FoldJsonData& data) { data.FoldLines[1] = {}; },
           [](FoldJsonData& data) { data.WinConditions = {{4, 1}}; },
           [](FoldJsonData& data) { data.AreaConstraints = {{0, 3}}; },
           [](FoldJsonData& data) { data.LineConstraints = {{-1}}; }}) {
    FoldJsonData data = ThreeSides();
    spoil(data);
    EXPECT_NE(FaultOf(data), "");
  }
}

TEST(PaperFoldSheet, GeometryHelpersReflectAndIntersectLines) {
  // Mirrors the point (3, 1) in the line y = x + 2, which gives (1 - 2, 3 + 2).
  EXPECT_EQ(FoldPoint(3, 1, 1, 2), std::pair(-1., 5.));
  EXPECT_EQ(GetIntersectionWithRectangle({{412, 100}, {612, 300}}), Vec(512, 200));
  EXPECT_EQ(GetIntersectionWithRectangle({{10, 10}, {20, 10}}), Vec());
}

struct PaperFold : InLevel {
  PaperFold() : InLevel("PaperFold_5") {}

  void Enter(const std::string& id) { InLevel::Enter("PaperFold", id); }

  // The level file must be read first, since its FoldDataId gives both the folder and the name of
  // the file with the lines.
  static Sheet SheetOf(const std::string& id) {
    FoldLevelData level;
    FoldJsonData data;
    ReadWhole("Main/Json/Fold/" + id + ".json", level);
    const std::string& name = level.FoldDataId;
    ReadWhole("Main/Sprite/FoldPaper/FoldData/" + name + "/FoldData_" + name + ".json", data);
    return Sheet(data);
  }

  Node AreaNode(int area) const { return level.Child("Areas").Child(area); }
  void Touch(Vec point, int frames = 22) {
    PressFinger(0, MainCamera()->ToScreen(point)), Frames(1), Lift(), Frames(frames);
  }
  void FoldAll(const std::vector<int>& order) {
    for (int area : order) Touch(AreaNode(area).Position());
  }
  void WaitUntilItRests() {
    for (int frames = 0; frames < 900 && !level.Child("Areas").IsShown(); frames++) Frames(1);
  }
  // Joins the names of the visible lines, which are area indices: "23" means that areas 2 and 3
  // can still be folded. With at most nine lines, each index is one digit.
  std::string OpenAreas() const {
    std::string open;
    for (Node line : level.Child("LineRoot").Children()) open += line.IsShown() ? line.Name() : "";
    return open;
  }
};

// Tries all orders in which a player can fold the sheet. Returns the last right one and the last wrong one.
void TryOrders(Sheet& sheet, std::vector<int>& right, std::vector<int>& wrong) {
  // When all areas are folded, none is open, so the loop below does nothing and the recursion
  // ends. Later orders overwrite earlier ones.
  if (sheet.IsAllFolded()) (sheet.IsRight() ? right : wrong) = sheet.Folds();
  const Pieces before = sheet.AllPieces();
  for (int area = 0; area < sheet.AreaCount(); area++) {
    if (!sheet.IsOpen(area)) continue;
    sheet.CutModel(area);
    ASSERT_NEAR(SizeOf(sheet.AllPieces()), SizeOf(before), 1e-2) << "no paper is lost";
    TryOrders(sheet, right, wrong);
    sheet.Unfold();
    ASSERT_EQ(sheet.AllPieces().size(), before.size());
  }
}

TEST_F(PaperFold, EverySheetCanBeSolvedAndAWrongOrderUnfoldsIt) {
  const std::vector<std::string> ids = GameData::PaperFoldLevelList();
  ASSERT_GE(ids.size(), 40);
  for (int number = 0; const std::string& id : ids) {
    SCOPED_TRACE(id);
    Sheet sheet = SheetOf(id);
    std::vector<int> right, wrong;
    TryOrders(sheet, right, wrong);
    EXPECT_EQ(FaultOf(sheet.Data()), "");
    EXPECT_FALSE(right.empty());
    for (int area = 0; area < sheet.AreaCount(); area++)
      EXPECT_TRUE(sheet.IsOpen(area)) << "all creases should be visible";
    EXPECT_TRUE(++number < 4 || !wrong.empty());
    // Selects sheets 13, 27, 41 and so on, which are late enough that the check above demands a
    // wrong order.
    if (number % 14 != 13) continue;  // also plays a few sheets by touch
    Enter(id);
    const std::string all = OpenAreas();
    FoldAll(wrong);
    EXPECT_EQ(OpenAreas(), "") << "all areas should be folded before the order is checked";
    WaitUntilItRests();
    EXPECT_FALSE(level.Child("Portrait").IsShown());
    EXPECT_EQ(OpenAreas(), all);
    FoldAll(right);
    EXPECT_TRUE(level.Child("Portrait").IsShown());
    Frames(100);
    EXPECT_TRUE(IsWonNow());
  }
}

TEST_F(PaperFold, TapOnFlapUnfoldsItAndAllLaterFolds) {
  Enter("Level_2");  // four corners can be folded
  FoldAll({0, 1, 2});
  EXPECT_EQ(OpenAreas(), "3");
  // The flap at this point belongs to the second fold. Folds are undone from the last one
  // backwards, so the third goes too; only area 0 stays folded.
  Touch({0.5, 0.5}, 45);
  EXPECT_EQ(OpenAreas(), "123");
}

TEST_F(PaperFold, TapsDuringAFoldAreQueuedAndOnlyFold) {
  Enter("Level_8");  // four corners can be folded
  // The last point will be on a flap.
  const Vec places[] = {AreaNode(1).Position(), AreaNode(0).Position(), {0.5, 0.5}};
  // Three frames don't let a fold finish, so the later taps have to wait. At rest, the third tap
  // would unfold a flap; from the queue it must do nothing, so areas 0 and 1 stay folded.
  for (Vec place : places) Touch(place, 3);
  Frames(60);
  EXPECT_EQ(OpenAreas(), "23");
}

TEST_F(PaperFold, TapWherePaperWasFoldedAwayDoesNothing) {
  Enter("Level_8");
  FoldAll({1});
  Touch({0, -2.5});  // on the lower edge, where the folded corner met its neighbour
  EXPECT_EQ(OpenAreas(), "023");
}

TEST_F(PaperFold, TapInCornerFoldsTheCornerNotTheSide) {
  Enter("Level_62");  // here the right side can be folded, too
  // The point is in a corner and in the right side. Relative to the depth of each area, it is
  // farther from the corner's crease, so area 1 is folded.
  Touch({2.1, -2.2});
  EXPECT_EQ(OpenAreas(), "0234");
}

TEST_F(PaperFold, GuideHandShowsFoldsAfterTheSecondMistake) {
  Enter("Level_14");
  auto hands = [this] { return level.Child("Guide").ChildCount(); };
  for (int mistake = 0; mistake < 2; mistake++) {
    EXPECT_EQ(hands(), 0);
    FoldAll({0, 2, 1}), WaitUntilItRests();
  }
  EXPECT_EQ(hands(), 1);
  FoldAll({0});
  EXPECT_EQ(hands(), 1);
  // No right order begins with area 0 and then area 2, so the hand has nothing left to show.
  FoldAll({2});
  EXPECT_EQ(hands(), 0) << "no hand is expected where no correct fold is left";
}

TEST_F(PaperFold, TapOnFlapFoldsTheFoldableAreaBeneathIt) {
  struct {
    const char* id;
    std::vector<int> folds;
    Vec tap;
    const char *before, *after;
  } cases[] = {{"Level_62", {0, 1, 2, 3}, {45, 272}, "4", ""},   // the left side, under the flap of a corner
               {"Level_71", {0, 1, 3, 4}, {334, 466}, "2", ""},  // the lower side, under two flaps
               {"Level_59", {3, 4}, {50, 154}, "012", "12"}};    // a corner, under the flap of the upper side
  // In each case `after` is `before` less one digit. If the tap unfolded a flap instead, more
  // areas would be open, not fewer.
  for (const auto& [id, folds, tap, before, after] : cases) {
    Enter(id);
    FoldAll(folds), Frames(60);
    EXPECT_EQ(OpenAreas(), before) << id;
    Touch(ImageToWorldPosition(tap));
    EXPECT_EQ(OpenAreas(), after) << id;
  }
}

// If taps couldn't reach an area, the player would be stuck: a sheet is checked only when all areas are folded.
TEST_F(PaperFold, TapsReachEveryAreaAfterAnyFolds) {
  std::function<void(Sheet&)> tryAll = [&](Sheet& sheet) {
    for (int area = 0; area < sheet.AreaCount(); area++) {
      if (!sheet.IsOpen(area)) continue;
      const auto [middle, radius] = sheet.SpotOf(area);
      // Sheet uses the same 0.24 to decide whether flaps leave too little room, so spots beneath
      // flaps must be larger than that, too.
      ASSERT_GT(radius, 0.24f);
      ASSERT_EQ(sheet.AreaAt(middle), area);
      ASSERT_FALSE(sheet.WasFoldedAway(middle));
      sheet.CutModel(area);
      tryAll(sheet);
      sheet.Unfold();
    }
  };
  for (const char* id : {"Level_20", "Level_59", "Level_71"}) {
    Sheet sheet = SheetOf(id);
    tryAll(sheet);
  }
}

TEST_F(PaperFold, SheetWithMissingFilesIsBlankAndCannotBeWon) {
  // What is missing in these levels: a member of the file, the win conditions, the file with the lines, all files
  for (int number : {901, 902, 903, 999}) {
    GameController::LoadBoard("PaperFold_5", number);
    level = GameController::CurrentGameObj();
    EXPECT_EQ(OpenAreas(), "") << number;
    Touch({0, 2}, 130);
    // Reads and resets the counter, so that each level is held to exactly one error of its own.
    EXPECT_EQ(std::exchange(errors, 0), 1) << number;
    EXPECT_FALSE(IsWonNow()) << number;
  }
}

TEST_F(PaperFold, TestModeShowsSheetsWithoutWinningThem) {
  auto open = [this](const char* more) {
    static Json settings;  // must outlive the scene
    std::string message;
    level.Destroy();  // removes only the old level: the game goes on, and could still be won
    settings = *Json::Parse(std::string(R"({ "isTesting": true, )") + more + "}", "test", message);
    level = inside::CreateScene("Fold", inside::Object::Must(Scene()), &settings)->Handle();
    level.Get<BaseController>()->Init();
    Frames(30);
  };
  open(R"("loadLevelIndex": 5)");
  FoldAll({0, 1, 2}), Frames(120);
  EXPECT_TRUE(level.Child("Portrait").IsShown());
  EXPECT_FALSE(IsWonNow());

  open(R"("foldDataId": "sun", "mainTextName": "sun", "isCantWin": true)");
  FoldAll({0, 1, 2, 3});
  // With isCantWin, the finished sheet shows no portrait and also stays folded, so the next tap
  // still finds a flap.
  EXPECT_FALSE(level.Child("Portrait").IsShown());
  Touch({0.5, 0.5}, 65);
  EXPECT_EQ(OpenAreas(), "123") << "a sheet in test mode can be unfolded again";

  open(R"("loadLevelIndex": 2, "inGenerateMask": true)");
  // Nothing has been tapped yet: the scene itself has folded area 3.
  EXPECT_EQ(OpenAreas(), "012") << "only the last area should be folded";
  level.Destroy();
}

}  // namespace
