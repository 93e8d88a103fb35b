// What a finger does on a toy's back, on who looks on, and while a second one opens the album.
#include "levels/toolkit/level_test.h"

namespace {

struct PopToy : InLevel {
  PopToy() : InLevel("Pop_1_e1c2a2") {}

  std::vector<Node> BubblesOf(bool isBack) const {
    std::vector<Node> sides = level.Children();
    std::erase_if(sides, [](Node side) { return side.Name() != "Pop_1_e1c2a2"; });
    return sides.at(isBack).Child("bg").Children();
  }
  void PressAll(const std::vector<Node>& bubbles) {
    for (Node bubble : bubbles) Press(bubble.Position()), Lift();
  }
  static auto CountRaised(const std::vector<Node>& bubbles) {
    return std::ranges::count_if(bubbles, [](Node bubble) { return bubble.Get<Collider>()->IsEnabled(); });
  }
};

TEST_F(PopToy, BackIsStrokedByTheFingerThatIsStillDown) {
  std::vector<Node> front = BubblesOf(false);
  const Node last = front.back();
  front.pop_back();
  PressAll(front), Press(last.Position()), Frames(60);
  const std::vector<Node> back = BubblesOf(true);
  EXPECT_EQ(CountRaised(back), back.size() - 1);  // the finger rests on one
  Move(back[0].Position()), Move(back[1].Position()), Lift(), Frames(110);
  const auto left = CountRaised(back);  // those between the two are pressed as well
  EXPECT_LT(left, back.size() - 3);
  EXPECT_GT(left, 0);  // and the player has time for the others
  PressAll(back), Frames(260);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(PopToy, BackPopsByItselfWhenNobodyStrokesIt) {
  const std::vector<Node> back = BubblesOf(true);
  PressAll(BubblesOf(false)), Frames(210);
  EXPECT_EQ(CountRaised(back), back.size());
  Press(back[0].Position()), Lift(), Frames(390);  // from now on it waits anew
  EXPECT_EQ(CountRaised(back), back.size() - 1);
  Frames(90);
  EXPECT_EQ(CountRaised(back), 0);
  Frames(240);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(PopToy, BackThatNobodyTouchesSoonPops) {
  PressAll(BubblesOf(false)), Frames(440);
  EXPECT_EQ(CountRaised(BubblesOf(true)), 0);
}

TEST_F(PopToy, WhoIsTouchedAnswers) {
  Node glad = level.Child("Glad");
  Press(glad.Bounds().Centre()), Lift(), Frames(5);
  EXPECT_TRUE(glad.IsShown());
  Frames(30);
  EXPECT_FALSE(glad.IsShown());
}

TEST_F(PopToy, NothingIsPressedUnderTheAlbum) {
  const std::vector<Node> bubbles = level.Child("bg").Children();
  const Vec last = bubbles.back().Position(), beside = last + Vec(0, -8);
  for (Node bubble : bubbles)
    if (bubble != bubbles.back()) Press(bubble.Position()), Lift();
  Press(beside);
  PressFinger(1, play::PointOf(play::Find("InGameView/Album"))), Frames(2), Lift(1);
  ASSERT_TRUE(IsOpen("PopAlbumView"));
  Frames(30);
  Move(last), Frames(60);
  EXPECT_TRUE(bubbles.back().Get<Collider>()->IsEnabled());
  Lift();
  Push(play::Find("PopAlbumView/Back")), Frames(60);
  ASSERT_FALSE(IsOpen("PopAlbumView"));
  Press(last), Lift(), Frames(720);
  EXPECT_TRUE(IsWonNow());
}

}  // namespace
