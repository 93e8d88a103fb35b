#include "levels/sorting/NutBoltSort/nut_board.h"

#include "engine/random.h"
#include "foundation/res_manager.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/stage.h"

namespace {

using namespace NutBoltSort;
constexpr int none = NutBoard::none;

Picture Row(std::vector<Color> pixels) {
  Picture picture(int(pixels.size()), 1);
  for (int x = 0; x < picture.width; x++) picture.Set(x, 0, pixels[x]);
  return picture;
}

// All moves (from, to) that bring a bolt from a wrong nut to a free nut of its colour.
std::vector<std::pair<int, int>> MovesHome(const NutBoard& board) {
  std::vector<std::pair<int, int>> moves;
  for (int from = 0; from <= board.AnyColorNut(); from++) {
    const int bolt = board.nuts[from].bolt;
    if (bolt == none || (from != board.AnyColorNut() && board.Accepts(from, bolt))) continue;
    for (int to = 0; to < board.AnyColorNut(); to++)
      if (board.nuts[to].bolt == none && board.Accepts(to, bolt)) moves.emplace_back(from, to);
  }
  return moves;
}

bool HasDeadEnd(const NutBoard& board) {
  if (MovesHome(board).empty()) return !board.IsSolved();
  return std::ranges::any_of(MovesHome(board), [&](auto move) {
    NutBoard next = board;
    next.Move(move.first, move.second);
    return HasDeadEnd(next);
  });
}

struct Nuts : InLevel {
  play::Hand hand{NextFrameOfGame};
  Nuts() : InLevel("NutBoltSort_1") {}

  static Picture Load(const std::string& name) {
    return ResManager::Load<Picture>("Main/Sprite/NutBoltSort/" + name + ".png");
  }
  static NutBoard Level(const std::string& n) { return {Load("Level" + n + "_1"), Load("Level" + n + "_2")}; }

  Node Nut(int nut) const { return level.Child("Board").Child(nut); }
  bool HasBolt(int nut) const { return Nut(nut).Children().back().Name() == "Bolt"; }
  float HeightOfBolt(int nut) const { return Nut(nut).Child("Bolt").LocalPosition().y; }
  void Tap(int nut, int frames = 50) { Press(Nut(nut).Position()), Lift(), Frames(frames); }
  void TapButton(std::string_view name) {
    hand.Press(play::WhereToTouch(play::Find(name), false).value());
    hand.Lift();
    hand.Wait(1s);
  }
};

TEST_F(Nuts, ShuffledBoardsCanBeWonInAnyOrderOfMoves) {
  constexpr int deals = 200;
  for (auto [number, usualMoves] : {std::pair("1", 5.5f), {"2", 14}, {"3", 14}}) {
    int moves = 0;
    for (int deal = 0; deal < deals; deal++) {
      NutBoard board = Level(number);
      board.Deal();
      ASSERT_EQ(board.bolts.size(), board.nuts.size() - 2);
      for (std::vector<std::pair<int, int>> home; !(home = MovesHome(board)).empty(); moves++) {
        const auto [from, to] = home[engine::Random::Int(0, int(home.size()))];
        board.Move(from, to);
      }
      ASSERT_TRUE(board.IsSolved());
    }
    EXPECT_GT(float(moves) / deals, usualMoves) << number;
  }
}

TEST_F(Nuts, TheGuidedBoardHasNoDeadEnd) {
  NutBoard board = Level("1");
  board.DealAs(Load("Guide"));
  EXPECT_FALSE(HasDeadEnd(board));
}

TEST_F(Nuts, InvalidBoardPicturesAreRejected) {
  const Color red = "#ef6e64", blue = "#97dbe5", black = "#000000";
  for (const Picture& bad : {Row({red, blue, black}), Row({red, red, black}), Row({red, red, blue}),
                             Row({red, red, blue, black, "#123456"}), Picture()})
    EXPECT_THROW(NutBoard(bad, bad), std::runtime_error);
  const Picture small = Row({red, red, blue, black});
  EXPECT_THROW(NutBoard(Row({red}), small), std::runtime_error);
  EXPECT_THROW(NutBoard(small, small).DealAs(Row({red, blue, black, Color(0, 0, 0, 0)})), std::runtime_error);
}

TEST_F(Nuts, OnlyGuidedNutsRespondAtFirst) {
  Tap(0), Tap(6), Tap(8);
  EXPECT_EQ(HeightOfBolt(0), 0);
  EXPECT_NEAR(HeightOfBolt(6), 0.578, 0.001);
  Tap(2), Tap(0), Tap(8);
  EXPECT_TRUE(HasBolt(2));
  EXPECT_EQ(HeightOfBolt(0), 0);
  EXPECT_GT(HeightOfBolt(8), 0);
}

TEST_F(Nuts, GuidedNutRespondsToTapsBesideIt) {
  Press(Nut(6).Position() + Vec(-0.9, 0.9)), Lift(), Frames(50);
  EXPECT_GT(HeightOfBolt(6), 0);
}

TEST_F(Nuts, TapsDuringAMoveAreQueued) {
  Tap(6), Tap(2);
  for (int nut : {3, 6, 0, 3}) Tap(nut, 5);
  Frames(120);
  EXPECT_TRUE(HasBolt(6) && HasBolt(3));
  EXPECT_FALSE(HasBolt(0));
}

TEST_F(Nuts, BoltCanBeDraggedToItsNutAndStaysLiftedOverWrongOne) {
  Tap(6), Tap(2);
  for (int to : {2, 6}) {
    Press(Nut(3).Position()), Frames(20);
    Move(Nut(to).Position()), Frames(30), Lift(), Frames(60);  // holds the bolt over the nut for a while
    EXPECT_EQ(HasBolt(6), to == 6);
  }
  EXPECT_FALSE(HasBolt(3));
}

TEST_F(Nuts, SlightlyMovingTapWorksBesideLockAndEmptyNut) {
  Tap(6), Tap(2);
  for (int nut : {7, 3})
    for (float height : {0.578f, 0.f}) {
      Press(Nut(nut).Position()), Move(Nut(nut).Position() + Pixels(0, 30)), Lift(), Frames(60);
      ASSERT_TRUE(HasBolt(nut));
      EXPECT_NEAR(HeightOfBolt(nut), height, 0.001);
    }
  EXPECT_FALSE(play::Find("AdForm"));
}

TEST_F(Nuts, LiftedBoltCanBeTappedWhereItIsVisibleEvenOverLock) {
  Tap(6), Tap(2), Tap(7);
  const Vec edge = Nut(7).Position() + Vec(0, 1.15);
  Press(edge), Frames(20), Lift(), Frames(30);
  EXPECT_EQ(HeightOfBolt(7), 0);

  Tap(7);
  Press(edge), Move(edge + Pixels(30, 0)), Lift(), Frames(60);  // a tap during which the finger rolls a little
  EXPECT_TRUE(HasBolt(7));

  Tap(3);
  Press(Nut(3).Position() + Vec(0, 1.15)), Frames(20), Move(Nut(6).Position()), Frames(30), Lift(), Frames(60);
  EXPECT_TRUE(HasBolt(6) && !HasBolt(3));
  EXPECT_FALSE(play::Find("AdForm"));
}

// In three of these moves, the target nut is directly above the start nut.
TEST_F(Nuts, RapidDragsMoveAllBoltsToTheirNuts) {
  for (auto [from, to] : {std::pair(6, 2), {3, 6}, {0, 3}, {8, 0}, {5, 8}, {1, 5}})
    Press(Nut(from).Position()), Frames(2), Move(Nut(to).Position() - Vec(0, 1)), Frames(2), Lift(), Frames(2);
  EXPECT_TRUE(Soon(IsWonNow, 10s));
  play::ForgetWin();  // otherwise the other tests would start without the guide
}

TEST_F(Nuts, SlippingSecondTapLeavesBoltInItsNut) {
  Tap(6), Press(Nut(2).Position()), Move(Nut(2).Position() + Vec(0.8, 0)), Frames(50), Lift(), Frames(60);
  EXPECT_EQ(HeightOfBolt(2), 0);
}

TEST_F(Nuts, BoltUnlocksNutOnlyWhenVisiblyOverIt) {
  Tap(6), Tap(2);
  Press(Nut(3).Position()), Frames(20), Move(Nut(9).Position() + Vec(0, 0.3)), Frames(5), Lift(), Frames(60);
  EXPECT_FALSE(play::Find("AdForm"));
  EXPECT_TRUE(HasBolt(3));
}

TEST_F(Nuts, BoltWithoutValidTargetGoesBack) {
  Tap(6), Tap(2);
  auto carry = [this](int to) { Press(Nut(3).Position()), Frames(20), Move(Nut(to).Position()), Frames(5); };
  carry(7), Lift(), Frames(60);  // nut 7 is directly below the locked nut 9
  EXPECT_FALSE(play::Find("AdForm"));
  EXPECT_NEAR(HeightOfBolt(3), 0.578, 0.001);

  carry(5), ViewController::ShowView("GameSettingView"), Frames(30), Lift(), Frames(30);
  ViewController::CloseView("GameSettingView"), Frames(60);
  EXPECT_NEAR(HeightOfBolt(3), 0.578, 0.001);

  carry(9), Lift(), Frames(300);
  EXPECT_FALSE(Nut(9).Child("AD").IsShown());
  EXPECT_NEAR(HeightOfBolt(3), 0.578, 0.001);
}

TEST_F(Nuts, AdUnlocksNutForAnyColourUntilReplayAndReplayStopsMoves) {
  Tap(6), Tap(2), Tap(0), Tap(9);
  EXPECT_FALSE(HasBolt(9));
  hand.Wait(5s);
  Tap(9);
  EXPECT_TRUE(HasBolt(9));

  Tap(3), Tap(6, 5);
  TapButton("ReplayNut");
  for (int nut = 0; nut <= 9; nut++) {
    ASSERT_EQ(HasBolt(nut), nut != 2 && nut != 9) << nut;
    if (HasBolt(nut)) ExpectNear(Nut(nut).Child("Bolt").Position(), Nut(nut).Position());
  }
  EXPECT_TRUE(Nut(9).Child("AD").IsShown());

  std::vector<std::string> reports;
  ListenToLog([&](LogLevel, const std::string& line) {
    if (line.find("FinishColorNuts") != line.npos) reports.push_back(line);
    return false;
  });
  for (int nut : {6, 2, 3, 6, 0, 3, 8, 0, 5, 8, 1, 5}) Tap(nut);
  ListenToLog(nullptr);
  const std::string report = "EventLogger: FinishColorNuts, keys:level_levelId_useColorNuts, values:" +
                             std::to_string(GameController::CurrentLevelIndex()) + "_NutBoltSort_1_1";
  EXPECT_EQ(reports, std::vector(2, report)) << "expected two reports, which include the use before the replay";
}

}  // namespace
