// Tests the pile in the sink: what is visible, what can be wiped, and what the shelves accept.
#include "levels/cleaning/KitchenWholeCleaning/visible_fractions.h"
#include "levels/toolkit/level_test.h"

namespace {

// A rectangle from y = 0 to y = 2, as high as the view in the test below, so only its x range
// decides the result.
std::vector<Vec> Strip(float left, float right) { return {{left, 0}, {right, 0}, {right, 2}, {left, 2}}; }

TEST(KitchenWholeCleaningShares, CoveredOrOffScreenPartsDoNotCountAsVisible) {
  const std::vector<Vec> arch{{4, 0}, {5, 0}, {5, 1}, {7, 1}, {7, 0}, {8, 0}, {8, 2}, {4, 2}};
  // The list runs from front to back on a grid of 100 by 20 cells. The second strip loses 10 of
  // its 40 columns to the first, which gives 0.75, and the third lies wholly behind the second.
  // The arch is open from x = 5 to 7 in its lower half, so half of the strip behind it shows. Half
  // of Strip(9, 11) is beyond the view. Both ends of the last strip round to column 85, so it
  // covers no cell.
  const std::vector<float> fractions =
      VisibleFractions({Strip(0, 1), Strip(0, 4), Strip(1, 3), arch, Strip(5, 7), Strip(9, 11), Strip(8.51, 8.52), {}},
                       {0, 0, 10, 2}, 0.1);
  EXPECT_EQ(fractions, (std::vector<float>{1, 0.75, 0, 1, 0.5, 0.5, 0, 0}));
}

struct KitchenWholeCleaningLevel : InLevel {
  static constexpr float lift = 5 / 9.f;  // how far above the finger objects are held, in this close view
  Node towel = level.Child("MaoJin"), plug = level.Child("Plug");
  Node plate = level.Child("盘子Yellow"), knife = level.Child("刀Paring");

  // Taps the point that tapFaucet also uses further down, then lets the level run for 175 frames,
  // so each test starts from that state.
  KitchenWholeCleaningLevel() : InLevel("KitchenWholeCleaning") { Press({1.52, -1.33}), Lift(), Frames(175); }
  void Drain() { Press(plug.Position()), Lift(), Frames(180); }
  // Aims the finger below the target by `lift`, so that the object itself ends at `to`: for {0, 0}
  // the finger goes to about y = -0.56.
  void Carry(Node node, Vec to) { Press(node.Position()), Move(to - Vec(0, lift)), Lift(); }

  // A few quick strokes, far apart
  void WipeTheSink() {
    Press(towel.Position());
    // The ways back between the strokes wipe too. The towel hangs above the finger, so its own
    // path runs from about y = -2.04 down to -3.94.
    for (float y : {-2.6f, -3.4f, -4.2f}) Move({-2, y}), Move({2, y - 0.3f});
    Lift();
  }
  // The ware with the highest order among those that meet the condition, or an empty node if there
  // is none.
  Node TopmostWhere(bool (*isThere)(Vec)) const {
    Node top;
    for (Node ware : level.Child("Wares").Children())
      if (isThere(ware.Position()) && (!top || ware.Order() > top.Order())) top = ware;
    return top;
  }
  static bool IsDry(Node ware) { return ware.Child("Glints").IsShown(); }
};

TEST_F(KitchenWholeCleaningLevel, DishesCannotBeMovedBeforeTowelAppears) {
  const Vec before = plate.Position();
  Carry(plate, {0, 0});
  ExpectNear(plate.Position(), before);
}

TEST_F(KitchenWholeCleaningLevel, WipingGuideIsShownUntilTowelIsPickedUp) {
  Drain();
  // This tap goes to the plug and must leave the guide open.
  Press(plug.Position()), Lift();
  EXPECT_TRUE(IsOpen("GraffitiGesture"));
  Press(towel.Position()), Lift();
  EXPECT_FALSE(IsOpen("GraffitiGesture"));
}

TEST_F(KitchenWholeCleaningLevel, QuickWipingDriesAllButBuriedDishes) {
  Drain();
  WipeTheSink(), WipeTheSink();
  // Checks both directions: the knife must still be wet, and every other ware must be dry.
  for (Node ware : level.Child("Wares").Children()) EXPECT_EQ(IsDry(ware), ware != knife) << ware.Name();
  // With the plate out of the sink, a single further wiping has to reach the knife.
  Carry(towel, {-1.5, 0}), Carry(plate, {1, 0});
  WipeTheSink();
  EXPECT_TRUE(IsDry(knife));
}

TEST_F(KitchenWholeCleaningLevel, GuideShowsWhatCoversTheLastWetDish) {
  Drain();
  // The long wait without touches gives the guide time to appear.
  WipeTheSink(), WipeTheSink(), Carry(towel, {-1.5, 0}), Frames(360);
  const Node hand = Scene().Child("LevelGuide");
  ASSERT_TRUE(hand);
  EXPECT_LT(Length(hand.Position() - plate.Position()), 0.5);
}

TEST_F(KitchenWholeCleaningLevel, FlickedTowelWipesToTheEndOfItsPath) {
  // One sum over all wares, so it doesn't matter which of them the towel crosses.
  auto wet = [this] {
    float sum = 0;
    for (Node ware : level.Child("Wares").Children()) sum += ware.Child("shuiZi").Get<CoverageLayer>()->AlphaRatio();
    return sum;
  };
  Drain();
  Press(towel.Position()), Move({-2, -3});
  // Measured after the towel has reached its starting point, so that wiping on the way there
  // doesn't count.
  const float before = wet();
  Flick({2, -3}), Frames(2);
  EXPECT_LT(wet(), before - 1);
  EXPECT_FALSE(towel.Child("Paint").IsShown());
}

TEST_F(KitchenWholeCleaningLevel, ShelfAcceptsOnlyDryPlateAndMovesItIntoPlace) {
  Drain();
  Carry(towel, {1.8, -2});  // moves the towel off the plate
  const Vec farLeft{-1.3, 3};
  Carry(plate, farLeft), Frames(40);
  ExpectNear(plate.Position(), farLeft);
  // Dries the plate and drops it at the same point as before, so that dryness makes the difference
  // between staying there and moving to the shelf place.
  Carry(plate, {-1, -2.5}), WipeTheSink(), Carry(towel, {1, 0});
  Carry(plate, farLeft), Frames(40);
  ExpectNear(plate.Position(), {0, 3.226});
}

TEST_F(KitchenWholeCleaningLevel, PlateDriedOnShelfSnapsIntoPlace) {
  Drain();
  Carry(towel, {1.8, -2}), Carry(plate, {0.2, 3});
  Press(towel.Position());
  // The strokes are centred on the plate's x of 0.2. With the lift, the towel passes from about y
  // = 3.96 down to 2.46, across the plate at y = 3.
  for (float y : {3.4f, 2.9f, 2.4f, 1.9f}) Move({-1, y}), Move({1.4, y});
  Lift(), Frames(40);
  ExpectNear(plate.Position(), {0, 3.226});
}

TEST_F(KitchenWholeCleaningLevel, WetPileInACornerCanBeUnstacked) {
  Drain();
  Carry(towel, {1.5, 0});
  const std::vector<Node> wares = level.Child("Wares").Children();
  const Vec corner = MainCamera()->ToWorld({0, Screen().height - 300});
  // A carried ware ends above y = 0 and no longer meets the condition, so each round takes the
  // next one from the top of the pile.
  for (size_t round = 0; round < wares.size(); round++) Carry(TopmostWhere([](Vec at) { return at.y < 0; }), corner);
  for (size_t round = 0; round < wares.size(); round++) {
    // Now the pile in the corner is the one above y = 0. Wares already wiped lie at y = -3 and
    // aren't picked again.
    const Node ware = TopmostWhere([](Vec at) { return at.y > 0; });
    ASSERT_TRUE(ware);
    Carry(ware, {0, -3}), WipeTheSink(), Carry(towel, {1.5, 0});
    EXPECT_TRUE(IsDry(ware)) << ware.Name();
  }
}

// In the game the faucet can only be tapped once; the test enables it again.
TEST_F(KitchenWholeCleaningLevel, RunningFaucetFillsSinkOncePlugIsBack) {
  const Node faucet = level.Child("ShuiLongTou"), water = level.Child("Water"), stream = level.Child("Water_Faucet");
  auto tapFaucet = [&] { faucet.Get<Collider>()->SetEnabled(true), Press({1.52, -1.33}), Lift(); };
  // Saved before the plug is carried away, to put it back in the same place later.
  const Vec hole = plug.Position();
  Carry(plug, {1, 0}), Frames(180), Carry(towel, {-1, 0});
  tapFaucet(), Frames(10);
  EXPECT_TRUE(stream.IsShown() && !water.IsShown());
  Carry(plug, hole), Frames(40);
  EXPECT_TRUE(water.IsShown());

  tapFaucet();
  // Taken right after the second tap: once the stream is off, the water must not rise any further.
  const Vec surface = water.Position();
  Frames(20);
  EXPECT_FALSE(stream.IsShown());
  ExpectNear(water.Position(), surface);

  // Under water, even two wipings must leave the plate wet.
  Carry(plate, {0, -3}), WipeTheSink(), WipeTheSink();
  EXPECT_LT(plate.Order(), level.Child("Pool").Order()) << "the plate should sink";
  EXPECT_FALSE(IsDry(plate));
}

TEST_F(KitchenWholeCleaningLevel, SecondFingerDoesNotAffectTowel) {
  Drain();
  // The second finger goes down and up while the first one drags. The towel must keep following
  // the first, also after the second has left.
  Press(towel.Position()), Press({-1.3, -2.5}, 1), Move({1, 0}), Lift(1), Move({1, 1}), Lift(), Frames(1);
  ExpectNear(towel.Position(), {1, 1 + lift});
  EXPECT_FALSE(towel.Child("Paint").IsShown());
}

}  // namespace
