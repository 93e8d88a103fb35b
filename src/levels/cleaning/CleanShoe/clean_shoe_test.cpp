// Tests how the rag follows the finger.
#include "levels/toolkit/level_test.h"

namespace {

struct ShoeLevel : InLevel {
  ShoeLevel() : InLevel("CleanShoe") {}
};

TEST_F(ShoeLevel, TheRagStaysUnderTheFinger) {
  Node rag = level.Child("Rag");
  Press(rag.Position()), Move({3, 1});
  ExpectNear(rag.Position(), {3, 1});
}

TEST_F(ShoeLevel, RagCannotBeDraggedOffScreen) {
  Node rag = level.Child("Rag");
  Press(rag.Position()), Press({0, 0}, 1), Move({2, 0}, 1);
  Move({0, 8}), Lift(1), Move({0, -8});  // the rag doesn't move while both fingers do
  EXPECT_NEAR(rag.Position().y, MainCamera()->View().y, 0.01);
}

}  // namespace
