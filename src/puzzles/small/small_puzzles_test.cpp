// Cards, plates and the maze, under touches that no play script makes: two fingers at once, flicks, and small errors.
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

// Touches four kinds of small puzzle and reads the outcome from the scene: positions, angles, and
// which child nodes are shown. Each fixture loads one level, and each test gets a fixture of its
// own, so no moves carry over. In Press, Move and Lift, a final 1 names a second finger. Frames
// lets the game run on between touches, and its length matters where a test must catch a card or
// an opponent halfway through a reaction.
struct CardMatchLevel : InLevel {
  CardMatchLevel() : InLevel("CardMatch") {}
  Node card = level.Child("Card6_1"), other = level.Child("Card5_1");
  // Members are initialised in the order of their declaration, so these positions can rely on
  // `card` and `other`, and keep the layout from before any swap.
  const Vec place = card.Position(), otherPlace = other.Position(), lift = {0, 1}, table = {0, -10};
};

TEST_F(CardMatchLevel, RestingThumbDoesNotBlockCardSwap) {
  // The thumb stays down throughout. The card is carried 1 above the finger, so the finger stops 1
  // below the other card's place.
  Press(table, 1), Press(place), Move(otherPlace - lift), Lift(), Frames(20);
  ExpectNear(card.Position(), otherPlace);
  ExpectNear(other.Position(), place);
}

TEST_F(CardMatchLevel, ATapMovesNoPhoto) {
  for (Node photo : level.Child("Cards").Children()) {
    const Vec there = photo.Position();
    Press(there), Frames(5), Lift(), Frames(20);
    ExpectNear(photo.Position(), there);
  }
}

struct CardFlipLevel : InLevel {
  CardFlipLevel() : InLevel("CardFlip_Animal") { Frames(60); }
};

TEST_F(CardFlipLevel, TwoThumbsCanTurnOverAPair) {
  std::vector<Node> cards = level.Child("Cards").Children();
  // Neither finger lifts, so the pair has to open on the press alone.
  Press(cards[2].Position()), Press(cards[9].Position(), 1), Frames(60);
  EXPECT_TRUE(level.Child("Display").IsShown());
}

TEST_F(CardFlipLevel, TouchNearCardEdgeTurnsOnlyOneCard) {
  std::vector<Node> cards = level.Child("Cards").Children();
  // 0.46 of the way to the next card is just on this card's side of the middle.
  const Vec edge = cards[2].Position() + (cards[3].Position() - cards[2].Position()) * 0.46f;
  // The second tap finds card 2 already open, and must not turn card 3 instead.
  for (int tap = 0; tap < 2; tap++) Press(edge), Lift(), Frames(40);
  EXPECT_FALSE(cards[2].Child("Back").IsShown());
  EXPECT_TRUE(cards[3].Child("Back").IsShown());
}

TEST_F(CardFlipLevel, PairsCanBeTurnedOverWithoutPausing) {
  std::vector<Node> cards = level.Child("Cards").Children();
  std::ranges::sort(cards, {}, &Node::Name);  // now the two cards of a pair are neighbours
  // With 10 frames per card, the next taps come while earlier cards are still turning.
  for (Node card : cards) Press(card.Position()), Lift(), Frames(10);
  EXPECT_TRUE(Soon(IsWonNow, 10s));
}

TEST_F(CardFlipLevel, DifferentCardsStayOpenBrieflyUnlessAnotherIsTapped) {
  std::vector<Node> cards = level.Child("Cards").Children();
  auto isOpen = [&](int card) { return !cards[card].Child("Back").IsShown(); };
  auto turn = [&](int card) { Press(cards[card].Position()), Lift(), Frames(30); };
  // Some 70 frames after the second tap both cards are still open; 30 frames later they must be
  // closed.
  turn(2), turn(4), Frames(40);
  EXPECT_TRUE(isOpen(2) && isOpen(4));
  Frames(30);
  EXPECT_FALSE(isOpen(2) || isOpen(4));
  // The third tap closes the pair at once, without the wait measured above.
  turn(2), turn(4), turn(7);
  EXPECT_TRUE(isOpen(7) && !isOpen(2) && !isOpen(4));
}

TEST_F(CardFlipLevel, CardTappedWhileClosingOpensAgain) {
  std::vector<Node> cards = level.Child("Cards").Children();
  const Vec edge = cards[2].Position() + Vec(0.9, 0);
  for (int card : {2, 4}) Press(cards[card].Position()), Lift(), Frames(35);
  // Makes sure that the card is on its way back when the taps arrive; without that, the test would
  // prove nothing.
  ASSERT_TRUE(Soon([&] { return cards[2].Angles().y < 120; }));
  // Two quick taps must leave the card open, not open it and close it again.
  for (int tap = 0; tap < 2; tap++) Press(edge), Lift();
  Frames(60);
  EXPECT_FALSE(cards[2].Child("Back").IsShown());
}

struct FoxPlateLevel : InLevel {
  FoxPlateLevel() : InLevel("FoxPlate") {}
};

TEST_F(FoxPlateLevel, MisalignedRingShakesWhenPictureLooksComplete) {
  // Ring4 is left more than 15 degrees off, so it doesn't snap, but within the 30 at which
  // PlateManager takes the picture for whole.
  ASSERT_TRUE(play::ByTouch({"turn Ring1 95", "turn Ring2 -140", "turn Ring3 70", "turn Ring4 -135"}));
  const Node ring = level.Child("Ring4");
  const Vec place = ring.Position(), angles = ring.Angles();
  EXPECT_FALSE(IsWonNow());
  EXPECT_TRUE(Soon([=] { return ring.Position() != place || ring.Angles() != angles; }));
  Frames(300);
  EXPECT_TRUE(std::ranges::none_of(Scene().Children(), [](Node node) { return node.Name() == "Beckoning"; }))
      << "sparks all over the plate would look like the win";
}

struct TicTacToeLevel : InLevel {
  TicTacToeLevel() : InLevel("TicTacToe") {}
  const std::vector<Node> cells = level.Child("Cells").Children();
  auto Marks(const char* whose) const {
    return std::ranges::count_if(cells, [=](Node cell) { return cell.Child(whose).IsShown(); });
  }
};

TEST_F(TicTacToeLevel, BakerAnswersARestingFingerWhenASecondOneTouches) {
  Press(cells[4].Position()), Frames(60);
  EXPECT_EQ(Marks("Bot"), 0);
  // The second touch ends the wait for the first finger to lift, and the first finger's mark gets
  // its answer.
  Press({0, 3}, 1), Lift(1), Frames(90);
  EXPECT_EQ(Marks("Bot"), 1);
  for (Node cell : cells) Press(cell.Position(), 1), Lift(1);
  // One mark is from the resting finger. The quick taps on all cells add just one more, as the
  // opponent hasn't answered in between.
  EXPECT_EQ(Marks("Player"), 2);
}

struct CircleMazeLevel : InLevel {
  CircleMazeLevel() : InLevel("CircleMaze") {}
  // Brings the angle into -180 to 180, so that a small turn to the left reads as -10, not 350.
  float Turned() const { return std::remainder(level.Child("MazePanel").Angles().z, 360.f); }
};

TEST_F(CircleMazeLevel, OnlyFirstFingerTurnsMaze) {
  Press({0, 0}), Press({0, 3}, 1), Move({2, 3}, 1), Frames(5);
  EXPECT_NEAR(Turned(), 0, 0.01);
  Move({-2, 0}), Frames(30);
  EXPECT_LT(Turned(), -10);
}

TEST_F(CircleMazeLevel, MazeFollowsFingerFromEverySide) {
  const Vec middle = level.Child("MazePanel").Position();
  for (Vec arm : {Vec(0, -3), {3, 0}, {0, 3}, {-3, 0}}) {
    const float before = Turned();
    // (-y, x) is the arm turned a quarter counterclockwise. For the arm (0, -3) the finger moves
    // by (1, 0), about 18 degrees around the middle.
    Press(middle + arm), Move(middle + arm + Vec(-arm.y, arm.x) / 3), Lift(), Frames(60);
    // The difference is wrapped too: from 175 to -170 is -345, which counts as 15.
    EXPECT_GT(std::remainder(Turned() - before, 360.f), 5) << arm.x;
  }
}

TEST_F(CircleMazeLevel, FlickTurnsMaze) {
  Press({0, 0}), Flick({2, 0}), Frames(30);
  EXPECT_GT(Turned(), 10);
}

}  // namespace
