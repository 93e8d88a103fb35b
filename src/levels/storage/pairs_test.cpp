// Tests the level with pairs, with moves that its play scripts don't make.
#include "game/level_table.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

using play::ByTouch;

struct Pairs : InLevel {
  Pairs() : InLevel("MakeUpMatch_1") {}
  Vec first = level.Child("First").Position(), second = level.Child("Second").Position();

  void Toss(const char* name, Vec to) { Press(level.Child(name).Position()), Flick(to); }
  bool IsPacked(const char* name) { return !level.Child(name); }
  bool IsLoose(const char* name) { return bool(level.Child(name).Get<Collider>()); }
};

TEST_F(Pairs, PieceInSlotStaysAndOnlyItsPartnerFits) {
  Toss("Lipstick", second + Vec(0, 3.6));
  EXPECT_TRUE(IsLoose("Lipstick"));
  Toss("Lipstick", second + Vec(0, 2.6));
  Toss("Palette", first);
  Frames(60);
  ExpectNear(level.Child("Lipstick").Position(), second);
  EXPECT_TRUE(IsLoose("Palette"));
  Toss("Kiss", (first + second) / 2);
  Frames(45);
  EXPECT_TRUE(IsPacked("Lipstick") && IsPacked("Kiss"));
}

TEST_F(Pairs, BoxAcceptsNothingWhileAwayThenPacksWhatLiesAtItsPlace) {
  Toss("Lipstick", first), Toss("Kiss", second);
  Frames(45);
  Toss("Palette", first), Toss("Sponge", second);
  EXPECT_TRUE(IsLoose("Palette") && IsLoose("Sponge"));
  Frames(40);
  ExpectNear(level.Child("First").Position(), first);
  EXPECT_TRUE(ByTouch({"gone Palette"}));
}

TEST_F(Pairs, QuickTapsAreQueuedUntilBoxIsBack) {
  Toss("Lipstick", first), Toss("Kiss", second);
  for (const char* next : {"Palette", "Sponge"}) Toss(next, level.Child(next).Position());
  EXPECT_TRUE(IsLoose("Palette") && IsLoose("Sponge"));
  EXPECT_TRUE(ByTouch({"gone Palette", "gone Sponge"}));
}

TEST_F(Pairs, CompletePairIsPackedBeforeASinglePiece) {
  for (const char* alone : {"Palette", "PowderBox"}) {
    PlayAgain(60);
    Toss("Lipstick", first), Toss("Kiss", second), Frames(45);
    for (const char* next : {alone, "HandMirror", "Comb"}) Toss(next, first);
    EXPECT_TRUE(ByTouch({"gone HandMirror", "gone Comb"}));
    EXPECT_TRUE(IsLoose(alone));
  }
}

TEST_F(Pairs, WrongPieceIsReturnedFromBox) {
  const Vec lies = level.Child("Palette").Position();
  Toss("Lipstick", first), Toss("Palette", second), Frames(70);
  ExpectNear(level.Child("Palette").Position(), lies);
  Toss("Palette", second), Toss("Kiss", second);  // the palette is still there when the kiss comes
  Frames(120);
  EXPECT_TRUE(IsLoose("Palette"));
  EXPECT_TRUE(IsPacked("Lipstick"));
}

TEST_F(Pairs, UnknownLayoutShowsNoPieces) {
  Node other = LevelTable::Create("MakeUpMatch_2", 7);
  other.Get<BaseController>()->Init();
  Frames(2);
  for (const char* layout : {"Level1", "Level2", "Level3"}) EXPECT_FALSE(other.Child(layout).IsShown());
  other.Destroy();
}

}  // namespace
