// A second finger can open the album while the first one still rubs over the bubbles.
#include "levels/toolkit/level_test.h"

namespace {

struct PopToy : InLevel {
  PopToy() : InLevel("Pop_1_e1c2a2") {}
};

TEST_F(PopToy, BubblesCannotBePressedBehindOpenAlbum) {
  const std::vector<Node> bubbles = level.Child("bg").Children();
  const Vec last = bubbles.back().Position(), beside = last + Vec(0, -8);
  for (Node bubble : bubbles)
    if (bubble != bubbles.back()) Press(bubble.Position()), Lift();
  Press(beside);
  PressFinger(1, play::ScreenPointOf(play::Find("InGameView/Album"))), Frames(2), Lift(1);
  ASSERT_TRUE(IsOpen("PopAlbumView"));
  Frames(30);
  Move(last), Frames(60);
  EXPECT_TRUE(bubbles.back().Get<Collider>()->IsEnabled());
  Lift();
  Push(play::Find("PopAlbumView/Back")), Frames(60);
  ASSERT_FALSE(IsOpen("PopAlbumView"));
  Press(last), Lift(), Frames(60);
  EXPECT_TRUE(IsWonNow());
}

}  // namespace
