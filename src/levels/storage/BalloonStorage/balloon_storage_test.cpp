#include "levels/storage/put_away_board.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

using play::ByTouch;

struct Circus : InLevel {
  Circus() : InLevel("BalloonStorage") {}

  void PutToysAway() {
    std::vector<Ref<Item>> toys = level.All<Item>();
    std::erase_if(toys, [](Node item) { return item.NameContains("Balloon"); });
    // The toys lie in a heap: begin at its top.
    std::ranges::sort(toys, std::greater(), [](Node toy) { return toy.Order(); });
    for (Ref<Item> toy : toys) Press(toy.Position()), Flick(toy->finalPos - Vec(0, 1));
  }
};

TEST_F(Circus, ShortStrokeAddsLittleAirAndDeepStrokeFillsBalloon) {
  ASSERT_TRUE(ByTouch({"tap Box until gone"}));
  PutToysAway();
  ASSERT_TRUE(ByTouch({"see BalloonPink", "drag Lever to -2.9 -3.2 to -2.9 -2.5", "wait 0.9"}));
  Node balloon = level.Child("BalloonPink"), lever = level.Child("Lever");
  EXPECT_NEAR(balloon.Scale().x, 0.46, 0.03);
  EXPECT_FALSE(level.Child("LevelGuide"));
  Frames(180);
  EXPECT_TRUE(level.Child("LevelGuide"));

  Press(lever.Position()), Flick({-2.9, -8});
  Frames(40);
  EXPECT_NEAR(balloon.Scale().x, 1, 0.001);  // one long stroke fills the balloon, and not more than that
  EXPECT_FALSE(level.Child("BalloonYellow").IsShown());
  Frames(400);
  EXPECT_NEAR(balloon.Position().y, 7, 0.1);
  EXPECT_TRUE(level.Child("BalloonYellow").IsShown());
}

}  // namespace
