#include "levels/toolkit/level_test.h"

namespace {

struct JuiceStall : InLevel {
  JuiceStall() : InLevel("JuiceBottle") {}
};

TEST_F(JuiceStall, HoldTimeContinuesAfterAGapAndRestartsOverAnotherBottle) {
  Node held = level.Child("Kiwi1"), first = level.Child("Lemon1"), second = level.Child("Peach2");
  const Vec home = held.Position(), ofFirst = first.Position(), ofSecond = second.Position();
  Press(home), Move(ofSecond), Frames(60), Move(ofFirst), Frames(60);
  Move({0, -9}), Frames(60);
  ExpectNear(first.Position(), ofFirst);
  Move(ofFirst), Frames(45);
  ExpectNear(first.Position(), home);

  Move(ofSecond), Frames(95), Flick({0, -9}), Frames(20);  // a second swap during the same drag
  ExpectNear(second.Position(), ofFirst);
  ExpectNear(held.Position(), ofSecond);
}

TEST_F(JuiceStall, BottleDraggedPastAnotherDoesNotSwapPlaces) {
  Node held = level.Child("Kiwi1"), between = level.Child("Lemon1");
  const Vec ofBetween = between.Position(), width(held.SpriteSize().x, 0);
  Press(held.Position());
  for (int frame = -60; frame <= 60; frame++) Move(ofBetween + width * (float(frame) / 60));
  ExpectNear(between.Position(), ofBetween);
}

TEST_F(JuiceStall, BottleDroppedOnAnotherTakesItsPlace) {
  Node held = level.Child("Kiwi1"), other = level.Child("Lemon1");
  const Vec home = held.Position(), ofOther = other.Position();
  Press(home), Flick(ofOther + Vec(0.3, -0.5)), Frames(20);
  ExpectNear(held.Position(), ofOther);
  ExpectNear(other.Position(), home);
}

TEST_F(JuiceStall, NextBottleCanBeGrabbedWhileLastSlidesBack) {
  Node first = level.Child("Kiwi1"), next = level.Child("Lemon1"), other = level.Child("Peach2");
  const Vec home = next.Position(), ofOther = other.Position();
  Press(first.Position()), Flick({0, -9}), Press(home), Move(home + Vec(0.3, 0)), Frames(15);
  Move(ofOther), Lift(), Frames(20);
  ExpectNear(next.Position(), ofOther);
  ExpectNear(other.Position(), home);
}

TEST_F(JuiceStall, BottleIsDroppedWhileNextThumbAlreadyMoves) {
  Node held = level.Child("Kiwi1"), other = level.Child("Lemon1");
  const Vec ofOther = other.Position(), next = level.Child("Peach2").Position();
  Press(held.Position()), Move(ofOther), Press(next, 1), Move(next + Vec(1, 0), 1), Lift(), Move({0, -9}, 1),
      Frames(20);
  ExpectNear(held.Position(), ofOther);
}

TEST_F(JuiceStall, RestingThumbDoesNotBlockSwap) {
  Node held = level.Child("Kiwi1"), other = level.Child("Lemon1");
  const Vec home = held.Position(), ofOther = other.Position();
  Press({0, -9}, 1), Press(home), Move(ofOther), Frames(105);
  ExpectNear(other.Position(), home);
  Lift(), Frames(20);
  ExpectNear(held.Position(), ofOther);
}

}  // namespace
