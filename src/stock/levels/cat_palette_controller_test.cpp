/*
 * Tests the palette rules that lay out three tools at once: wrong choices, overlapping tools, a
 * second finger and a full playthrough. The fixture swaps the level's usual rules for the ones
 * under test, and each test starts from that fresh level.
 */
#include "engine/assets/scene.h"
#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

constexpr const char* name = "FixEyeshadowPaletteCatByStep";

// InLevel starts the level with its usual rules. This fixture creates the scene again, and runs the rules under test.
struct CatPaletteWithChoice : InLevel {
  CatPaletteWithChoice() : InLevel(name) {
    // The usual rules have already run and changed the parts, so both are removed and the scene is
    // built anew.
    level.Get<BaseController>().Remove();
    for (Node part : level.Children()) part.Destroy();
    level = stage.CreateFrom(name);
    // The new scene brings the usual rules along again. They go before the next frame, so that two
    // sets of rules don't control the same tools.
    level.Get<BaseController>().Remove();
    Frames(1);
    Component* rules =
        inside::Object::Make(*inside::Object::Of(level), {inside::ComponentType("FixEyeshadowPaletteCatController")});
    static_cast<BaseController*>(rules)->Init();
    Frames(1);
  }
};

TEST_F(CatPaletteWithChoice, WrongToolsReturnToTheirStartPosition) {
  Node shovel = level.Child("Shovel");
  const Vec home = shovel.Position();
  Press(home), Move({1, -2}), Move({0, -3});
  // Proves that the shovel really was dragged. Otherwise the last check would also pass if it had
  // never moved.
  EXPECT_GT(Length(shovel.Position() - home), 3);
  Lift(), Frames(20);
  EXPECT_TRUE(level.Child("Wrong").IsShown());
  ExpectNear(shovel.Position(), home);
}

TEST_F(CatPaletteWithChoice, ExpectedToolIsPickedUpWhereToolsOverlap) {
  Node tweezers = level.Child("Tweezers"), shovel = level.Child("Shovel");
  const Vec home = shovel.Position();
  // Releases the tweezers over the shovel's place, so that the next press finds both tools under
  // the finger.
  Press(tweezers.Position()), Move(home), Move(home + Vec(0.1, 0)), Frames(20), Lift(), Frames(20);
  Press(home), Move({0, -3}), Move({0.1, -3}), Lift(), Frames(20);
  // Picking up the shovel would have shown the Wrong mark, since the tweezers are the tool
  // expected first.
  EXPECT_FALSE(level.Child("Wrong").IsShown());
  ExpectNear(shovel.Position(), home);
}

TEST_F(CatPaletteWithChoice, SecondFingerCannotPickUpAnotherTool) {
  Node shovel = level.Child("Shovel");
  const Vec home = shovel.Position();
  Press(level.Child("Tweezers").Position()), Move({-3, -3});
  // The 1 marks a second finger, which presses while the first still holds the tweezers.
  Press(home, 1), Move({0, -3}, 1);
  ExpectNear(shovel.Position(), home);
}

TEST_F(CatPaletteWithChoice, ScriptOfTheOriginalLevelWins) {
  play::Script script = play::ReadScriptOf(name);
  script.name.clear();
  play::Hand hand([] { Frames(1); });
  EXPECT_EQ(play::Play(script, hand), "");
}

}  // namespace
