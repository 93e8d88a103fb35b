// Eye drops, which no level gives her yet.
#include "levels/care/Bookworm/bookworm.h"
#include "levels/toolkit/level_test.h"

namespace {

struct EyeDrops : BookwormLevel {
  using BookwormLevel::PlayEyeDropsSound;
};

struct InBathroom : InLevel {
  InBathroom() : InLevel("Bookworm_TakeOffMakeup") {}
};

TEST_F(InBathroom, EyeDropsAreHeardWhenTheyLand) {
  level.Add<EyeDrops>()->PlayEyeDropsSound();
  Frames(15);
  EXPECT_FALSE(Hears("eye_drop"));
  Frames(5);
  EXPECT_TRUE(Hears("eye_drop"));
}

}  // namespace
