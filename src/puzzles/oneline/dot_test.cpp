// Draws every figure by touch, and presses the buttons at awkward moments.
#include "game/game_record_manager.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/oneline/dot_read_config_controller.h"

namespace Dot {
namespace {

std::vector<DotLineModel> LinksOf(const std::string& id) {
  return LoadLocalDatasSync<DotLevelModel>("Dot/" + id)->Links;
}

// Each test begins in a level of the main collection with two tips in stock; Enter switches to a
// figure of the one-line category and reads its solution.
struct OneLine : InLevel {
  OneLine() : InLevel("OneLineDot_28") { UserData::OneLineTipCount = 2; }
  std::vector<int> way;  // the points of the solution, in order

  void Enter(const std::string& id) {
    InLevel::Enter("OneLine", id);
    way = SolutionOf(LinksOf(id));
    Frames(20);
  }
  Node Point(int number) const { return level.Child("Point_" + std::to_string(number)); }
  bool IsFinished() const { return level.Get<DotManager>()->IsWin(); }

  // Draws a part of the solution, in steps that are a little shorter than the snap distance.
  void Draw(size_t from, size_t to) {
    // The stroke begins at way[from], so a later call can continue where an earlier one ended, as
    // in Draw(0, 1) and Draw(1, 2).
    Vec finger = Point(way[from]).Position();
    Press(finger);
    // Each move covers at most 0.35 units, and the minimum makes the last one land exactly on the
    // point: a distance of 1 takes steps of 0.35, 0.35 and 0.3.
    for (size_t i = from + 1; i <= to; i++)
      for (const Vec goal = Point(way[i]).Position(); Length(goal - finger) > 0.01f; Move(finger))
        finger += (goal - finger) * std::min(1.f, 0.35f / Length(goal - finger));
    Lift();
  }
  void DrawAll() { Draw(0, way.size() - 1); }
  void TapPoint(int number) { Press(Point(number).Position()), Lift(); }
  void TapButton(const char* name) { Push(ViewController::FindView("InGameView").Child(name)), Frames(10); }
  // Returns an empty string while the point's number is hidden. A point with several numbers gives
  // the one that is showing at this moment.
  std::string NumberAt(size_t step) const {
    const Node index = Point(way[step]).Child("Index");
    return index.IsShown() ? index.Child("Number").Get<Text>()->String() : "";
  }
};

TEST_F(OneLine, EveryFigureCanBeDrawnAlongItsSolution) {
  const std::vector<std::string> ids = GameData::OneLineLevelList();
  // Without this check, an empty list would let the loop pass without drawing anything.
  ASSERT_GE(ids.size(), 100);
  for (const std::string& id : ids) {
    Enter(id);
    // Everything but the last link is drawn first, to show that the figure isn't finished too
    // early.
    Draw(0, way.size() - 2);
    ASSERT_FALSE(IsFinished()) << id;
    Draw(way.size() - 2, way.size() - 1);
    EXPECT_TRUE(IsFinished()) << id;
  }
}

TEST_F(OneLine, GuideAllowsOnlyItsStartPointUntilALinkIsDrawn) {
  Enter("Level_1");
  // This part of the solution doesn't begin at its first point, so the guide must stay.
  Draw(2, 3);
  EXPECT_TRUE(level.Child("Guide").IsShown());
  Draw(0, 1);
  EXPECT_FALSE(level.Child("Guide").IsShown());
  // Once a stroke exists, a tap on a neighbouring point draws the link to it.
  for (size_t i = 2; i < way.size(); i++) TapPoint(way[i]);
  EXPECT_TRUE(IsFinished());
}

TEST_F(OneLine, GuideIsShownUntilItsFigureIsFinishedAtAnyListPosition) {
  // The reversed list puts Level_1 second, so the guide has to depend on the level's id and not on
  // its position.
  GameData::BindDotLevelData(R"({"Levels": ["Level_2", "Level_1"]})");
  for (auto [finished, isShown] : {std::pair("Level_2", true), {"Level_1", false}}) {
    UserData::SetCategoryLevelFinished("OneLine", finished);
    Enter("Level_1");
    EXPECT_EQ(level.Child("Guide").IsShown(), isShown) << finished;
  }
  // The finished levels and the level list are shared with other tests, so both are put back.
  UserData::SetCategoryLevelFinishedList("OneLine", {});
  GameData::BindDotLevelData(ResManager::Load<std::string>("Dot_Level.json"));
}

TEST_F(OneLine, StrokeContinuesAfterASecondFingerTouchesDuringAPause) {
  Enter("Level_3");
  const Vec from = Point(way[0]).Position(), to = Point(way[1]).Position();
  Press(from), Move(from + (to - from) * 0.4f), Frames(20);
  // The first finger has stopped at 40 percent of the link. It must still complete the link after
  // the second finger touches a distant point, because the taps below continue from way[1].
  Press(Point(way[way.size() / 2]).Position(), 1), Move(from + (to - from) * 0.6f), Move(to), Lift(), Lift(1);
  for (size_t i = 2; i < way.size(); i++) TapPoint(way[i]);
  EXPECT_TRUE(IsFinished());
}

TEST_F(OneLine, StrokeMayBeginElsewhereAfterAThumbShifts) {
  Enter("Level_2");
  const Vec thumb(-3.9, -5.5), first = Point(way[5]).Position();
  // The thumb rests for a while and later shifts by 0.6 units, while the other finger has barely
  // left its point. Neither may leave anything behind that keeps DrawAll from beginning at way[0].
  Press(thumb), Frames(60);
  Press(first, 1), Move(first + Vec(0.4, 0), 1), Frames(30);  // the player hesitates
  Move(thumb + Vec(0, 0.6)), Lift(1), Lift();
  DrawAll();
  EXPECT_TRUE(IsFinished());
}

TEST_F(OneLine, DeadEndClearsStrokeAndRejectedLinkChangesNothing) {
  Enter("Level_2");
  auto places = [this] {
    std::vector<int> places;
    // The solution repeats points, so the set makes each one count once. A visible first ring
    // marks the place where the stroke ends.
    for (int number : std::set(way.begin(), way.end()))
      if (Point(number).Child("Circle1").IsShown()) places.push_back(number);
    return places;
  };
  for (int point : {120, 78, 42, 45, 87, 123, 120, 162}) TapPoint(point);
  EXPECT_EQ(places(), std::vector<int>()) << "a single tap draws nothing";
  // Dragging along the first link begins the stroke, after which the same taps that did nothing
  // before each draw a link.
  Press(Point(120).Position()), Move(Point(78).Position()), Lift();
  for (int point : {42, 45, 87, 123, 120, 162}) TapPoint(point);
  // The link back to 120 has been used up, and no link to 42 can be drawn from 162, so the ring
  // must stay at 162.
  for (int refused : {120, 42}) {
    TapPoint(refused), Frames(5);
    EXPECT_EQ(places(), std::vector{162});
  }
  TapPoint(123), Frames(120);  // a dead end: the tail of the fish, at point 87, can't be drawn any more
  EXPECT_EQ(places(), std::vector<int>());
  DrawAll();
  EXPECT_TRUE(IsFinished());
}

TEST_F(OneLine, CurrentEndOfLineTwinkles) {
  // Enter isn't called here: the level from the constructor shows the same figure as Level_2, so
  // only its solution is needed.
  way = SolutionOf(LinksOf("Level_2"));
  auto twinkles = [this](size_t step) {
    const Ref<Puppet> sparks = Point(way[step]).Child("Twinkle").Get<Puppet>();
    // A twinkle that has played to its end doesn't count, so the 200 frames below show that it
    // goes on while the stroke waits.
    return sparks.IsShown() && sparks->Progress() < 1;
  };
  Draw(0, 1), Frames(200);
  EXPECT_TRUE(twinkles(1));
  Draw(1, 2);
  EXPECT_TRUE(!twinkles(1) && twinkles(2));
  Draw(2, way.size() - 1);
  ASSERT_TRUE(IsFinished());
  EXPECT_FALSE(twinkles(way.size() - 1));
}

TEST_F(OneLine, UndoIsAvailableOnlyInOneLineCategory) {
  auto isShown = [] { return ViewController::FindView("InGameView").Child("Undo").IsShown(); };
  EXPECT_FALSE(isShown());
  Enter("Level_2");
  EXPECT_TRUE(isShown());
}

TEST_F(OneLine, TwoTipsNumberTheSolutionAndSurviveAReplay) {
  Enter("Level_3");  // the solution has eleven points, and ends where it begins
  Draw(0, 2);
  // The second press comes while the first tip is still telling its numbers and is ignored. The
  // stock therefore falls only from 2 to 1, and the seventh point has no number yet.
  TapButton("Tip"), TapButton("Tip"), Frames(200);
  EXPECT_EQ(UserData::OneLineTipCount, 1);
  EXPECT_EQ(NumberAt(5) + "," + NumberAt(6), "6,");
  TapButton("Tip"), Frames(130);
  // The first and last points are the same, so it carries 1 and 11 and shows them in turn; after
  // the replay it is back at 1.
  EXPECT_EQ(NumberAt(9) + "," + NumberAt(0), "10,11");
  Draw(5, 6);
  TapButton("Replay"), Frames(40);
  EXPECT_EQ(NumberAt(0), "1");
  Draw(0, 4);
  TapButton("Tip");  // all numbers are already shown, so the button doesn't reset the stroke
  Draw(4, 10);
  EXPECT_TRUE(IsFinished());
}

TEST_F(OneLine, ButtonsDoNotAffectFinishedFigureAndItBecomesTheTile) {
  Enter("Level_2");
  DrawAll();
  for (const char* button : {"Back", "Undo", "Replay", "Tip"}) TapButton(button);
  Frames(60);
  EXPECT_TRUE(IsWonNow());
  // The Tip button was pressed after the win, so an unchanged stock shows that nothing was
  // charged.
  EXPECT_EQ(UserData::OneLineTipCount, 2);
  const draw::Picture& tile = GameRecordManager::TextureBefore();
  // Skips half of the rows and half of a row, at four bytes a pixel. Only the three colour bytes
  // are compared.
  const std::uint8_t* middle = &tile.pixels.at((tile.height / 2 * tile.width + tile.width / 2) * 4);
  EXPECT_EQ(std::vector<int>(middle, middle + 3), (std::vector{0xff, 0xa8, 0x3a}));  // the orange of the fish
}

TEST_F(OneLine, PointStylesCanChangeAndWholeGridCanBeShown) {
  Ref<DotReadConfigController> controller = level.Get<DotReadConfigController>();
  way = SolutionOf(LinksOf("Level_4"));
  for (auto look : {E_DotPoint_SpriteType::Heart, E_DotPoint_SpriteType::Star}) {
    // The look takes effect only when a level is loaded, hence the reload for each one. The stroke
    // drawn after the last reload is continued further down.
    controller->SetSpriteType(look);
    ::Run(controller->LoadLevel(4)), Frames(30);
    Draw(0, 3);
  }
  const int points = level.Child("Dots").ChildCount();
  Draw(3, way.size() - 1);
  controller->DrawAllDot();
  // The whole grid adds 195 points, including second copies of those in the figure. The count
  // before it also holds arrows and badges, which are in the same group.
  EXPECT_EQ(level.Child("Dots").ChildCount(), points + 13 * 15);
  Frames(70);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(OneLine, FigureWithInvalidPointOrMissingFileIsEmpty) {
  const std::string grid = GameData::DotPositionJsonData().ToText();
  // Only point 14 keeps a position, so the solution of level 1 can't be placed.
  ASSERT_TRUE(GameData::BindDotPosData(R"({"14": [435, 1430]})"));
  for (int number : {1, 999}) {
    GameController::LoadBoard("OneLineDot_5", number);
    Frames(5), Send("Dot_Tip"), Press({}), Lift();
    EXPECT_EQ(GameController::CurrentGameObj().Child("Dots").ChildCount(), 0);
  }
  // Only the stroke with unplaced points logs an error; a missing file doesn't. Setting the count
  // back to zero marks the error as expected.
  EXPECT_EQ(std::exchange(errors, 0), 1);
  GameData::BindDotPosData(grid);
}

}  // namespace
}  // namespace Dot
