// What the scripts of the pairs can't tell.
#include "game/level_table.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

using play::ByTouch;

struct Pairs : InLevel {
  Pairs() : InLevel("MakeUpMatch_1") {}
  Vec first = level.Child("First").Position(), second = level.Child("Second").Position();

  void Toss(const char* name, Vec to) { Press(level.Child(name).Position()), Flick(to); }
  bool IsPacked(const char* name) { return !level.Child(name).IsShown(); }
  bool IsLoose(const char* name) { return bool(level.Child(name).Get<Collider>()); }
};

TEST_F(Pairs, APieceThatTouchesASlotStaysThereAndLetsOnlyItsPartnerIn) {
  Toss("Lipstick_1", second + Vec(0, 3.6));
  EXPECT_TRUE(IsLoose("Lipstick_1"));
  Toss("Lipstick_1", second + Vec(0, 2.6));
  Toss("Palette_1", first);
  Frames(60);
  ExpectNear(level.Child("Lipstick_1").Position(), second);
  EXPECT_TRUE(IsLoose("Palette_1"));
  Toss("Lipstick_2", (first + second) / 2);
  Frames(45);
  EXPECT_TRUE(IsPacked("Lipstick_1") && IsPacked("Lipstick_2"));
}

TEST_F(Pairs, TheBoxTakesNothingWhileItIsAwayAndThenWhatLiesAtItsPlace) {
  Toss("Lipstick_1", first), Toss("Lipstick_2", second);
  Frames(45);
  Toss("Palette_1", first), Toss("Palette_2", second);
  EXPECT_TRUE(IsLoose("Palette_1") && IsLoose("Palette_2"));
  Frames(40);
  ExpectNear(level.Child("First").Position(), first);
  EXPECT_TRUE(ByTouch({"gone Palette_1"}));
}

TEST_F(Pairs, QuickTapsAreKeptUntilTheBoxIsBack) {
  Toss("Lipstick_1", first), Toss("Lipstick_2", second);
  for (const char* next : {"Palette_1", "Palette_2"}) Toss(next, level.Child(next).Position());
  EXPECT_TRUE(IsLoose("Palette_1") && IsLoose("Palette_2"));
  EXPECT_TRUE(ByTouch({"gone Palette_1", "gone Palette_2"}));
}

TEST_F(Pairs, AStrangerGoesBackFromTheBox) {
  const Vec lies = level.Child("Palette_1").Position();
  Toss("Lipstick_1", first), Toss("Palette_1", second), Frames(70);
  ExpectNear(level.Child("Palette_1").Position(), lies);
  Toss("Palette_1", second), Toss("Lipstick_2", second);  // too soon for it to have left
  Frames(120);
  EXPECT_TRUE(IsLoose("Palette_1"));
  EXPECT_TRUE(IsPacked("Lipstick_1"));
}

TEST_F(Pairs, AnUnknownLayoutShowsNone) {
  Node other = LevelTable::Create("MakeUpMatch_2", 7);
  other.Get<BaseController>()->Init();
  Frames(2);
  for (const char* layout : {"Level1", "Level2", "Level3"}) EXPECT_FALSE(other.Child(layout).IsShown());
  other.Destroy();
}

}  // namespace
