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
  auto isHeard = [] {
    return std::ranges::any_of(SoundsHeard(), [](const HeardSound& one) { return one.clip.Name() == "eye_drop"; });
  };
  level.Add<EyeDrops>()->PlayEyeDropsSound();
  Frames(15);
  EXPECT_FALSE(isHeard());
  Frames(5);
  EXPECT_TRUE(isHeard());
}

}  // namespace
