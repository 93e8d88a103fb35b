// Tests the level with a single face mask.
#include "levels/toolkit/level_test.h"

namespace {

struct PeeledMask : InLevel {
  PeeledMask() : InLevel("PeeledMask") {}
};

TEST_F(PeeledMask, IsWonOnceItIsPulledOff) {
  for (bool isFar : {false, true}) {
    Press({0, 0}), Move(isFar ? Vec(-4, -6) : Vec(-0.6, -0.6)), Lift(), Frames(90);
    EXPECT_EQ(IsWonNow(), isFar);
  }
}

}  // namespace
