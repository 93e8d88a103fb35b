// Tests how far the vacuum cleaner reaches, and when the rug's corner can be folded back.
#include "levels/toolkit/level_test.h"

namespace {

// Plays the level through its tools, with SweepTheRug standing in for a thorough player and
// Trembles telling whether a piece moved within one frame. The steps depend on each other: the rag
// comes in after the vacuuming, and the corner reacts after the rug is wiped. Tests therefore
// sweep with the head, wait 200 frames, and then sweep with the rag.
struct DustCollectorLevel : InLevel {
  Node head = level.Child("Head");

  DustCollectorLevel() : InLevel("DustCollector") {}
  bool Trembles(Node piece) {
    Vec before = piece.Position();
    Frames(1);
    return piece.Position() != before;
  }
  void SweepTheRug(Node tool) {  // doesn't lift the finger
    Press(tool.Position());
    for (float x = -3.5; x <= 3.5; x++) Move({x, -5}), Move({x, 0}), Move({x, 5.5}), Move({x, 2.5}), Move({x, -2.5});
  }
};

TEST_F(DustCollectorLevel, RubbishTremblesNearVacuumHeadAndIsSuckedInWhenCloser) {
  Node piece = level.Child("Piece1");
  // The distances lie just on either side of 3.5, where trembling starts, and of 2, where the
  // piece is sucked in. The case of 1.95 must stay last, because it hides the piece that all cases
  // share.
  for (auto [distance, trembles] : {std::pair{3.55f, false}, {3.45f, true}, {2.05f, true}, {1.95f, false}}) {
    piece.SetPosition(head.Position() - Vec(distance, 0));
    Press(head.Position()), Frames(30);
    EXPECT_EQ(Trembles(piece), trembles) << distance;
    EXPECT_EQ(piece.IsShown(), distance > 2) << distance;
    Lift();
    EXPECT_FALSE(Trembles(piece)) << distance;
  }
}

TEST_F(DustCollectorLevel, VacuumSoundStopsBeforeHeadLeaves) {
  SoundMgr::Init();
  SweepTheRug(head);
  EXPECT_TRUE(Hears("cleaner"));
  // The sweep leaves the finger down, so the silence can't come from a lift.
  EXPECT_TRUE(Soon([] { return !Hears("cleaner"); }));
  EXPECT_TRUE(head.IsShown());
}

TEST_F(DustCollectorLevel, RugCornerCanBeLiftedOnlyWhenRugIsClean) {
  Node rag = level.Child("Rag"), corner = level.Child("Corner"), below = level.Child("HiddenDirt");
  SweepTheRug(head), Lift(), Frames(200);
  Press(corner.Position()), Lift();
  EXPECT_FALSE(below.IsShown());
  SweepTheRug(rag), Lift();
  Press(rag.Position()), Move(corner.Position()), Lift();
  // The rag covers the corner here, so the press doesn't find the corner first, and the drag is no
  // tap.
  Press(rag.Position()), Move({-2, 2}), Lift();  // this only moves the rag, which lay on the corner
  EXPECT_FALSE(below.IsShown());
  Press(corner.Position());
  EXPECT_TRUE(below.IsShown());
}

TEST_F(DustCollectorLevel, TapOnRugCornerWorksThroughRag) {
  const Node rag = level.Child("Rag");
  SweepTheRug(head), Lift(), Frames(200);
  SweepTheRug(rag), Move(level.Child("Corner").Position()), Lift(), Frames(30);
  // Pressing and lifting in place is a tap, which looks at everything under the finger and not
  // just at the topmost object.
  Press(rag.Position()), Lift();
  EXPECT_TRUE(level.Child("HiddenDirt").IsShown());
}

}  // namespace
