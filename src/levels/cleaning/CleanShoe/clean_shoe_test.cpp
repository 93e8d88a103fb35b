// The rag in the player's hand.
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

}  // namespace
