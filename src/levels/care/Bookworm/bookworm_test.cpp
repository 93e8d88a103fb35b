// Tests the bookworm's foam and braces, and strokes that count as taps.
#include "levels/care/Bookworm/bookworm.h"
#include "engine/objects/object.h"
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"

namespace {

// Makes the protected wait callable. It works without SitDown(), because TappedNear() doesn't use
// girl_.
struct Seam : BookwormLevel {
  using BookwormLevel::TappedNear;
};

struct InBathroom : InLevel {
  InBathroom() : InLevel("Bookworm_TakeOffMakeup") {}
};

TEST_F(InBathroom, SeamTearsDespiteRestingThumb) {
  // The thumb rests about 7.6 units from the place and must neither end the wait nor keep the
  // second finger's stroke from ending it.
  Sequence tearing = level.Add<Seam>()->TappedNear({0, 4}, 0.5);
  Press({3, -3}, 1), Frames(20);
  EXPECT_TRUE(tearing.IsRunning());
  Press({-2, 4}), Move({2, 4}), Frames(2);
  EXPECT_FALSE(tearing.IsRunning());
}

TEST_F(InBathroom, SeamTearsAfterAQuickFlick) {
  // The finger is never sent to a point nearer than 1 to the place, which is too far even for a
  // stroke. Only the line between the points passes through it.
  for (float from : {-2, -1}) {
    Sequence tearing = level.Add<Seam>()->TappedNear({0, 4}, 0.5);
    Press({-2, 4}), Move({from, 4}), Flick({2, 4}), Frames(2);
    EXPECT_FALSE(tearing.IsRunning()) << from;
  }
}

TEST_F(InBathroom, NextCreaseNeedsANewMovementOrTap) {
  const Ref<Seam> seam = level.Add<Seam>();
  const Vec crease(0, 4);
  auto next = [&] { return seam->TappedNear(crease, 0.5); };
  Sequence smoothing = next();
  Press({-2, 4}), Move(crease), Frames(2);
  EXPECT_FALSE(smoothing.IsRunning());
  // In the first round the finger is still down from smoothing the last crease. In the second it
  // was pressed at the end of the round before, ahead of the new wait.
  for (const char* finger : {"has smoothed the last one", "has come too early"}) {
    // After 60 frames of rest, lifting the finger is no longer a tap.
    smoothing = next(), Frames(60);
    EXPECT_TRUE(smoothing.IsRunning()) << "it only rests, and " << finger;
    Lift(), Frames(2);
    EXPECT_TRUE(smoothing.IsRunning()) << "it hasn't tapped, and " << finger;
    Press(crease), Lift(), Frames(2);
    EXPECT_FALSE(smoothing.IsRunning());
    Press(crease);
  }
  // The finger pressed in the last round is still down on the crease. It ends 1 unit away, but its
  // stroke begins at distance 0, so it counts.
  smoothing = next(), Move({0, 5}), Frames(2);
  EXPECT_FALSE(smoothing.IsRunning());
}

TEST_F(InBathroom, TapThatStartsJustBeforeItIsAwaitedCounts) {
  const Vec crease(0, 4);
  Press(crease), Frames(5);
  Sequence smoothing = level.Add<Seam>()->TappedNear(crease, 0.5);
  // The press alone isn't enough. The wait ends when the finger lifts and the touch turns out to
  // be a tap.
  Frames(5);
  EXPECT_TRUE(smoothing.IsRunning());
  Lift(), Frames(2);
  EXPECT_FALSE(smoothing.IsRunning());
}

TEST_F(InBathroom, FoamIsInvisibleBeforeItIsRubbedIn) {
  play::Script script = play::ReadScriptOf("Bookworm_TakeOffMakeup");
  auto rubbing = std::ranges::find(script.lines, "see HandLeft", &play::Line::text);
  ASSERT_NE(rubbing, script.lines.end());
  // The script now stops just before the rubbing, with the hands not yet seen.
  script.lines.erase(rubbing, script.lines.end());
  play::Hand hand([] { Frames(1); });
  ASSERT_EQ(play::PlayOn(script, hand), "");
  const Node lather = level.Child("CheekLather");
  // The lather has to be switched on first, because a hidden node would tell nothing about its
  // alpha.
  ASSERT_TRUE(Soon([=] { return lather.IsShown(); }));
  for (int frame = 0; frame < 20; frame++, Frames(1)) EXPECT_LT(inside::Object::Of(lather)->alpha, 0.01f);
}

struct AtTheDentist : InLevel {
  AtTheDentist() : InLevel("Bookworm_CutBracesAndGrindBucktooth") {}
};

TEST_F(AtTheDentist, ToothCutAtItsRootDoesNotHangInTheAir) {
  // The level is won only when both front teeth are ground off, so there is one drag for each, on
  // either side of x = 0.
  EXPECT_TRUE(
      play::ByTouch({"drag Pliers to -0.4 0.1", "drag Grinder to 0.2 0.73", "drag Grinder to -0.2 0.73", "won"}));
}

}  // namespace
