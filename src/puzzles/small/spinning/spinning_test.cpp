// Vases, dolls and bottles, in cases that the play scripts don't cover.
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/level_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

// Turns vases, dolls and bottles by touch and measures how far marks in their paint have moved.
// The fixtures translate a wanted position of a mark into a finger movement, by adding the gap
// between the mark and its goal to the finger's path. Nodes inside the paint are looked up by name
// each time, because EndlessStrip passes the names of its copies on to other nodes when they
// change sides. Drops and turns are placed just inside and just outside the limits that the
// puzzles use.
struct SpinningLevel : InLevel {
  using InLevel::InLevel;
  void Drag(Vec from, Vec to) { Press(from), Move(to), Lift(), Frames(1); }
  // The path is centred on the grip: for a way of 2, the finger runs from 1 left of it to 1 right
  // of it.
  void Slide(Vec grip, float way) { Drag(grip - Vec(way / 2, 0), grip + Vec(way / 2, 0)); }
  static float X(Node round, std::string_view mark) { return round.Child(mark).Position().x; }
};

struct VaseLevel : SpinningLevel {
  VaseLevel() : SpinningLevel("Vase1") {}
  Node Hole(int shard) const { return level.Child("Vase_Center/Shard" + std::to_string(shard) + "_Pos"); }
  Node Shard(int shard) const { return level.Child("Shard" + std::to_string(shard)); }
  void Turn(float way) { Press({0, 2}), Flick({way, 2}), Frames(1); }
  // The turn comes first, as the hole's position for the drop is read after it.
  void TurnAndDrop(int shard, float x) {
    Turn(x - Hole(shard).Position().x);
    Drag(Shard(shard).Position(), Hole(shard).Position());
  }
};

TEST_F(VaseLevel, OnlyFrontHoleAcceptsItsShardAndVaseKeepsItsRotation) {
  constexpr float besidePot = 1.2;
  // Vase::CheckMatch accepts a hole while its distance from the pot's centre plus half the shard
  // is at most half the pot plus 1.2. Solved for the left side: with the outline's edge at -2 and
  // a shard 1 wide, the limit is -2 + 0.5 - 1.2 = -2.7.
  const float furthest = level.Child("Outline").Bounds().x + Shard(1).Bounds().width / 2 - besidePot;
  TurnAndDrop(1, furthest - 0.1f), Frames(30);
  // A placed shard is destroyed, so a node that still exists means that the drop was refused.
  ASSERT_TRUE(Shard(1));
  TurnAndDrop(1, furthest + 0.1f), Frames(30);
  EXPECT_FALSE(Shard(1));
  EXPECT_NEAR(Hole(1).Position().x, furthest + 0.1f, 0.01f);
  // In each copy of the paint, the glued shard has taken the place of the gap.
  for (Node copy : level.Child("Root").Children()) EXPECT_EQ(copy.Child("Shard1_Pos").ChildCount(), 1);
}

TEST_F(VaseLevel, VaseCanBeTurnedByItsTurntableButNotFromElsewhere) {
  const float below = level.Child("Pot").Bounds().y;
  // Pairs of a starting point and the expected turn: on the turntable, which reaches 1 below the
  // pot, then beneath it, then beside the pot.
  for (auto [from, way] : {std::pair(Vec(0, below - 0.4f), 1), {{0, below - 1.2f}, 0}, {{-4.5, 2}, 0}}) {
    const float before = Hole(1).Position().x;
    Press(from), Flick(from + Vec(1, 0)), Frames(1);
    EXPECT_NEAR(Hole(1).Position().x, before + float(way), 0.01f) << from.y;
  }
}

TEST_F(VaseLevel, NoShardCanBePickedUpWhileOneSettles) {
  const Vec lies = Shard(2).Position();
  TurnAndDrop(1, 0);
  // No frames are left for the first shard to arrive, so touch input is still closed while it
  // settles.
  Drag(lies, {0, -3});
  ExpectNear(Shard(2).Position(), lies);
}

TEST_F(VaseLevel, OtherThumbCannotTurnVaseWhileShardIsDragged) {
  Turn(-Hole(1).Position().x);
  Press(Shard(1).Position()), Move(Hole(1).Position());
  // If the second finger turned the vase, the hole would slide away from under the shard and the
  // drop would fail.
  Press({0, 4}, 1), Move({1, 4}, 1), Move({2, 4}, 1), Lift(), Frames(30);
  EXPECT_FALSE(Shard(1));
}

TEST_F(VaseLevel, LastTouchedShardLiesOnTop) {
  const Vec heap = Shard(2).Position(), lift(0, Picker::UsualHeight());
  // Shard 1 is laid exactly over shard 2, so the press on the heap hits both. The final drop at y
  // = -6 is below the table's edge, where a shard stays as it lies.
  Drag(Shard(1).Position(), heap - lift), Drag(heap, Vec(0, -6) - lift);
  ExpectNear(Shard(1).Position(), {0, -6});
  ExpectNear(Shard(2).Position(), heap);
}

TEST_F(VaseLevel, MisplacedShardReturnsToTheTable) {
  const Vec lies = Shard(1).Position();
  // Moves the hole well to the side, so that neither drop at x = 0 can match.
  Turn(4 - Hole(1).Position().x);
  Drag(lies, {0, 3}), Frames(5);
  Drag(Shard(1).Position(), {0, 2}), Frames(30);  // picks the shard up again while it flies back
  // The shard goes back to its row, not to the point where it was caught in flight.
  ExpectNear(Shard(1).Position(), lies);
}

TEST_F(VaseLevel, VaseTurnsEndlesslyWithoutAGap) {
  const Rect front = level.Child("Outline").Bounds();
  // Twelve turns of 4.5 make 54 in each direction, to make the copies change sides. After each
  // turn they must join without a gap and cover the outline from edge to edge.
  for (float way : {4.5f, -4.5f})
    for (int i = 0; i < 12; i++) {
      Turn(way);
      EXPECT_LE(X(level, "Vase_Left"), front.x);
      EXPECT_NEAR(X(level, "Vase_Left/End"), X(level, "Vase_Center"), 0.01);
      EXPECT_NEAR(X(level, "Vase_Center/End"), X(level, "Vase_Right"), 0.01);
      EXPECT_GE(X(level, "Vase_Right/End"), front.x + front.width);
    }
}

TEST_F(VaseLevel, LastShardAddsVaseToAlbumAndWins) {
  // Ends at the first number without a node. Earlier shards are gone by then, but their numbers
  // aren't asked for again.
  for (int shard = 1; Shard(shard); shard++) {
    EXPECT_FALSE(UserData::GetVaseUnlock("Vase1"));
    TurnAndDrop(shard, 0), Frames(20);
  }
  EXPECT_TRUE(UserData::GetVaseUnlock("Vase1"));
  EXPECT_TRUE(IsWonNow());
}

struct NestingDollsLevel : SpinningLevel {
  NestingDollsLevel() : SpinningLevel("NestingDolls") {}
  Node doll = level.Child("Doll1"), up = doll.Child("Up"), down = doll.Child("Down");
  void TurnTo(Node half, float x) { Slide(half.Position(), x - X(half, "Center/Check")); }
};

TEST_F(NestingDollsLevel, DollHalfSnapsOnlyWhenNearlyAligned) {
  // The tolerance is 0.25, so 0.26 stays where it was put and 0.24 is pulled to 0.
  TurnTo(up, 0.26);
  EXPECT_NEAR(X(up, "Center/Check"), 0.26, 0.005);
  TurnTo(up, 0.24);
  EXPECT_NEAR(X(up, "Center/Check"), 0, 0.005);
}

TEST_F(NestingDollsLevel, DollStaysClosedWhenAHalfIsTurnedAway) {
  // Turning the upper half away takes back its match, so aligning the lower one isn't enough.
  TurnTo(up, 0), TurnTo(up, 0.5), TurnTo(down, 0), Frames(60);
  ASSERT_TRUE(doll);
  TurnTo(up, 0), Frames(60);
  EXPECT_FALSE(doll);
}

TEST_F(NestingDollsLevel, DollStaysClosedWhileSecondThumbTurnsAHalfAway) {
  TurnTo(up, 0);
  // This finger doesn't lift, so the upper half still counts as matched from before. The doll
  // stays closed because Judge checks it again when the lower half matches.
  Press(up.Position(), 1), Move(up.Position() + Vec(1, 0), 1);
  TurnTo(down, 0), Frames(60);
  EXPECT_TRUE(doll);
}

TEST_F(NestingDollsLevel, GuideHandTurnsAlignedDollToThePlayer) {
  // The halves agree with each other, but both look 0.8 aside. The long wait lets the reminder
  // appear.
  TurnTo(up, 0.8), TurnTo(down, 0.8), Frames(360);
  const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
  ASSERT_EQ(hands.size(), 1u);
  // The first two points of the hand's path, in world coordinates, give the way it shows.
  const float way = hands[0].ToWorld(hands[0]->Path()[1]).x - hands[0].ToWorld(hands[0]->Path()[0]).x;
  EXPECT_NEAR(way, -0.8, 0.01);
}

TEST_F(NestingDollsLevel, NothingTurnsWhileADollOpens) {
  TurnTo(up, 0), TurnTo(down, 0);
  TurnTo(up, 0.5);
  EXPECT_NEAR(X(up, "Center/Check"), 0, 0.005);
}

TEST_F(NestingDollsLevel, TwoThumbsCanTurnBothHalvesAtOnce) {
  const Vec ways[] = {{-X(up, "Center/Check"), 0}, {-X(down, "Center/Check"), 0}};
  Press(up.Position(), 0), Press(down.Position(), 1);
  Move(up.Position() + ways[0], 0), Move(down.Position() + ways[1], 1);
  Lift(0), Lift(1), Frames(60);
  EXPECT_FALSE(doll);
}

TEST_F(NestingDollsLevel, FingerPressedWhileADollOpensTurnsTheNextOne) {
  const std::vector<Node> dolls = doll.Parent().Children();
  const Node next = dolls[dolls.size() - 2].Child("Up");
  // Measures "Root" because it moves by exactly the distance turned, while the copies inside it
  // may jump.
  const float before = X(next, "Root");
  TurnTo(up, 0), TurnTo(down, 0);
  Press(next.Position());
  // The finger moves 1.2 in small steps. Those made before the next doll accepts touches are lost,
  // so the test asks for just 0.3.
  for (int i = 1; i <= 60; i++) Move(next.Position() + Vec(0.02 * i, 0));
  EXPECT_GT(X(next, "Root"), before + 0.3f);
}

struct MilkBottleLevel : SpinningLevel {
  MilkBottleLevel() : SpinningLevel("MilkBottle") {}
  Node bottle = level.Child("Bottle2");
  // Positive while the mark is to the right of the edge it belongs to.
  float Miss() const { return X(bottle, "Center/Check") - X(bottle, "Edge"); }
  void TurnTo(float miss) { Press(bottle.Position()), Flick(bottle.Position() + Vec(miss - Miss(), 0)), Frames(1); }
};

TEST_F(MilkBottleLevel, ABottleLocksNearItsMark) {
  TurnTo(0.51);
  EXPECT_NEAR(Miss(), 0.51, 0.005);
  TurnTo(0.49);
  EXPECT_NEAR(Miss(), 0, 0.005);
  // The locked bottle has lost its collider, so a further pull must not move it.
  TurnTo(1);
  EXPECT_NEAR(Miss(), 0, 0.005);
}

TEST_F(MilkBottleLevel, BottleAlsoLocksAtTheNextCopyOfTheCow) {
  bottle = level.Child("Bottle1");
  // Puts the middle copy's mark one repeat too far left, so that the next copy's mark is 0.3 from
  // the edge. With a repeat of 8 the miss is -7.7, and SnapTo reduces the way of 7.7 to -0.3,
  // within its 0.5.
  TurnTo(0.3f - (X(bottle, "Center/End") - X(bottle, "Center")));
  EXPECT_FALSE(bottle.Get<BoxCollider>());
}

}  // namespace
