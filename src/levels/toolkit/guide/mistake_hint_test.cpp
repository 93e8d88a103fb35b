// Objects in the wrong place shake as a hint.
#include "levels/toolkit/guide/mistake_hint.h"

#include "levels/toolkit/stage_test.h"

namespace {

struct MistakeHints : OnStage {
  Node right = AddNode("Right", {-2, 0}), wrong = AddNode("Wrong", {2, 0});
  bool isFull = true;

  MistakeHints() {
    stage.Add<MistakeHint>()->whatIsWrong = [this] { return isFull ? std::vector{wrong} : std::vector<Node>(); };
  }
  float Furthest(Node node, int frames) const {
    float furthest = 0;
    const Vec place = node.Position();
    for (int i = 0; i < frames; i++) Frames(1), furthest = std::max(furthest, Length(node.Position() - place));
    return furthest;
  }
};

TEST_F(MistakeHints, OnlyMisplacedObjectsShakeAfterTwoQuietSeconds) {
  EXPECT_EQ(Furthest(wrong, 118), 0);
  for (int i = 0; i < 2; i++) {
    EXPECT_GT(Furthest(wrong, 60), 0.05f);
    EXPECT_EQ(wrong.Position(), Vec(2, 0));
    EXPECT_EQ(Furthest(right, 60), 0);
  }
}

TEST_F(MistakeHints, NothingShakesWhilePlayerMovesOrObjectsAreLoose) {
  Press({0, 5});
  for (int i = 0; i < 20; i++) {
    Move({0, i % 2});
    EXPECT_EQ(Furthest(wrong, 10), 0);
  }
  isFull = false;
  EXPECT_EQ(Furthest(wrong, 200), 0);
}

TEST_F(MistakeHints, MisplacedObjectShakesDespiteRestingThumb) {
  Press({0, 5});
  EXPECT_GT(Furthest(wrong, 200), 0.05f);
}

}  // namespace
