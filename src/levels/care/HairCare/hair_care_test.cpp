// Tests fingers that are too early for a tool, or rest on the screen.
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/level_test.h"

namespace {

constexpr Vec overHerHead{1.5, 7}, atHerParting{0.3, 1};

struct HairCareLevel : InLevel {
  Node showerHead = level.Child("ShowerHead"), shampoo = level.Child("Shampoo"), brush = level.Child("Brush");

  HairCareLevel() : InLevel("HairCare") {
    for (Node item : level.Child("Dirty").Children()) Press(item.Position()), Lift();
  }

  void WaitFor(Node node) {
    ASSERT_TRUE(Soon([node] { return node.IsShown(); }));
    Frames(60);
  }
  void Bring(Node tool, Vec place) { WaitFor(tool), Press(tool.Position()), Move(place), Lift(); }

  void WorkUpFoam(float top = 5) {
    WaitFor(brush), Press(brush.Position()), Move(atHerParting);
    for (int row = 0; row < 16; row++)
      for (float x : {-4.5f, 4.5f}) Move({x, top - float(row)});
    Lift();
  }
};

TEST_F(HairCareLevel, SlidingShowerHeadCannotBeDraggedOrUsedAsShampoo) {
  Bring(showerHead, overHerHead);
  Press(showerHead.Position());
  EXPECT_FALSE(showerHead.Get<Tool>()->IsHeld());
  Move(atHerParting), Frames(30);
  ExpectNear(showerHead.Position(), {1.93, 7.99});
  Lift();

  WaitFor(shampoo), Frames(180);
  EXPECT_TRUE(shampoo.IsShown());
  EXPECT_FALSE(level.Child("Dollop").IsShown());
}

TEST_F(HairCareLevel, ToolCanBeDraggedWhileItSlidesIn) {
  ASSERT_TRUE(Soon([this] { return showerHead.IsShown() && showerHead.Position().x < 5; }));
  Press(showerHead.Position()), Move(overHerHead), Lift(), Frames(60);
  EXPECT_FALSE(showerHead.IsShown()) << "the shower should be running already";
}

TEST_F(HairCareLevel, TappedToolContinuesSlidingIn) {
  ASSERT_TRUE(Soon([this] { return showerHead.IsShown() && showerHead.Position().x < 5; }));
  const Vec thumb = showerHead.Position();
  Press(thumb), Move(thumb + Pixels(8, 0)), Lift(), Frames(60);
  ExpectNear(showerHead.Position(), showerHead.Get<Tool>()->rest);
}

TEST_F(HairCareLevel, BrushPicksUpShampooAnywhereOnTheDollop) {
  Bring(showerHead, overHerHead), Bring(shampoo, atHerParting), WaitFor(brush);
  Press(brush.Position()), Move(level.Child("Dollop").Bounds().Centre() + Vec(0, 0.8)), Frames(2);
  EXPECT_TRUE(level.Child("Bubble").IsShown());
}

TEST_F(HairCareLevel, FoamNeedsNoBrushingAboveHerHead) {
  Bring(showerHead, overHerHead), Bring(shampoo, atHerParting), WorkUpFoam(1.5);
  EXPECT_TRUE(Soon([this] { return !brush.Get<Tool>()->IsCurrent(); }, 3s));
}

TEST_F(HairCareLevel, DryerStartsOnlyAfterANewLongEnoughPull) {
  Node air = level.Child("Air");
  Bring(showerHead, overHerHead), Bring(shampoo, atHerParting), WorkUpFoam(), Bring(showerHead, overHerHead);

  Press({0, -4}), Move({0, -8}), WaitFor(level.Child("Dryer")), Frames(120);
  EXPECT_FALSE(air.IsShown()) << "a finger that has rested since the wash";
  Lift();

  Press({0, -4}), Move({0, -4.9}), Lift(), Frames(10);
  EXPECT_FALSE(air.IsShown()) << "too short a pull";

  Press({0, -4}), Flick({0, -5.1}), Frames(10);
  EXPECT_TRUE(air.IsShown());
}

}  // namespace
