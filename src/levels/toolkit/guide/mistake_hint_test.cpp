// Objects in the wrong place shake as a hint.
#include "levels/toolkit/guide/mistake_hint.h"

#include "levels/toolkit/stage_test.h"

namespace {

struct Stirs : OnStage {
  Node right = Thing("Right", {-2, 0}), wrong = Thing("Wrong", {2, 0});
  bool isFull = true;

  Stirs() {
    stage.Add<MistakeHint>()->whatIsWrong = [this] { return isFull ? std::vector{wrong} : std::vector<Node>(); };
  }
  float Furthest(Node thing, int frames) const {
    float furthest = 0;
    const Vec place = thing.Position();
    for (int i = 0; i < frames; i++) Frames(1), furthest = std::max(furthest, Length(thing.Position() - place));
    return furthest;
  }
};

TEST_F(Stirs, OnlyWhatIsWrongAfterTwoQuietSecondsAndAgain) {
  EXPECT_EQ(Furthest(wrong, 118), 0);
  for (int i = 0; i < 2; i++) {
    EXPECT_GT(Furthest(wrong, 60), 0.05f);
    EXPECT_EQ(wrong.Position(), Vec(2, 0));
    EXPECT_EQ(Furthest(right, 60), 0);
  }
}

TEST_F(Stirs, NotWhileSomebodyPlaysOrThingsLieAbout) {
  Press({0, 5});
  for (int i = 0; i < 20; i++) {
    Move({0, i % 2});
    EXPECT_EQ(Furthest(wrong, 10), 0);
  }
  isFull = false;
  EXPECT_EQ(Furthest(wrong, 200), 0);
}

TEST_F(Stirs, AlsoWhileAThumbRestsOnTheGlass) {
  Press({0, 5});
  EXPECT_GT(Furthest(wrong, 200), 0.05f);
}

}  // namespace
