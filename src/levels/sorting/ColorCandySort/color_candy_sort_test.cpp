#include "levels/toolkit/level_test.h"
#include "ui/widgets/guide_hand.h"

namespace {

struct SweetShop : InLevel {
  SweetShop() : InLevel("ColorCandySort") {}
};

TEST_F(SweetShop, StoppersAppearOnlyWhenEverySweetIsInItsJar) {
  for (const char* last : {"r5_Ball", "b1_Ball", "y1_Ball"}) {
    PlayAgain(60);
    for (Node candy : level.Child("Ball").Children())
      if (candy.Name() != last) candy.Destroy();
    Press({0, 0}), Lift(), Frames(100);
    EXPECT_FALSE(level.Child("Plug").IsShown()) << last;
  }
}

TEST_F(SweetShop, StopperCannotEndUpOutOfReach) {
  for (Node candy : level.Child("Ball").Children()) candy.Destroy();
  Press({0, 0}), Lift(), Frames(100);  // no sweets are left, so the stoppers appear
  Node plug = level.Child("Plug1");
  const float top = MainCamera()->View().y + MainCamera()->View().height;
  Press(plug.Position()), Move({4.5, top}), Move({4.5, top + 2}), Lift(), Frames(30);
  EXPECT_NEAR(plug.Position().y, top, 0.05);
  Press(plug.Position() - Vec(0, 0.3)), Move({0, 0}), Lift();
  EXPECT_LT(plug.Position().y, 2);
}

TEST_F(SweetShop, TappedSweetWaitsAboveJarAndTappedStopperClosesAJar) {
  const Node sweet = level.Child("Ball").Child(0);
  const float other = sweet.Position().x < 0 ? 2.2f : -2.48f;
  Press(sweet.Position()), Lift(), Frames(60);
  EXPECT_GT(sweet.Position().y, 4);
  Press({other, 3}), Lift(), Frames(100);
  EXPECT_NEAR(sweet.Position().x, other, 0.9);

  for (Node candy : level.Child("Ball").Children()) candy.Destroy();
  Press({0, 0}), Lift(), Frames(100);
  Press(level.Child("Plug1").Position()), Lift(), Frames(70);
  EXPECT_GT(level.Child("Plug1").Position().y, 3);
  EXPECT_TRUE(Scene().All<GuideHand>().empty()) << "a stopper placed by a tap needs no drag guide";
}

TEST_F(SweetShop, LiftedSweetReturnsOnTapAtItsJarOrWhenAnotherIsDragged) {
  std::vector<Node> jar = level.Child("Ball").Children();
  std::erase_if(jar, [](Node sweet) { return sweet.Position().x > -1.5; });
  const Node highest = std::ranges::max(jar, {}, [](Node sweet) { return sweet.Position().y; });
  const Node lowest = std::ranges::min(jar, {}, [](Node sweet) { return sweet.Position().y; });
  for (bool isDragged : {false, true}) {
    Press(highest.Position()), Lift(), Frames(60);
    EXPECT_GT(highest.Position().y, 4);
    Press(lowest.Position());
    if (isDragged) Move(lowest.Position() + Vec(0, 1));
    Lift(), Frames(100);
    for (Node sweet : {highest, lowest}) EXPECT_LT(sweet.Position().y, 3.5) << isDragged;
  }
}

}  // namespace
