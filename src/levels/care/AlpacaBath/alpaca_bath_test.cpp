#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

struct AlpacaBath : InLevel {
  AlpacaBath() : InLevel("AlpacaBath") {}
};

TEST_F(AlpacaBath, TheScrubbingBrushLathersAsWell) {
  const play::Script script = play::ScriptFrom(
      "rub CleanBrush over Dirt\nrub Shaver over Tufts\ndrag ShowerGel to Alpaca\nrub CleanBrush over Foam\n"
      "see FoamCoat",
      "scrubbed");
  play::Hand hand([] { Frames(1); });
  EXPECT_EQ(play::PlayOn(script, hand), "");
}

// The level's own script lets go early, and has to pull.
TEST_F(AlpacaBath, ADryerThatIsHeldOverTheAlpacaBlowsAtOnce) {
  play::Script script = play::ReadScriptOf("AlpacaBath");
  auto isDryer = [](const play::Line& line) { return std::ranges::count(line.words, "HairDryer") > 0; };
  script.lines.erase(std::ranges::find_if(script.lines, isDryer), script.lines.end());
  play::Hand hand([] { Frames(1); });
  ASSERT_EQ(play::PlayOn(script, hand), "");
  EXPECT_EQ(play::PlayOn(play::ScriptFrom("drag HairDryer to Alpaca for 0.5\nwon", "held"), hand), "");
}

TEST_F(AlpacaBath, SoapWashesMudOffAndFliesBackWithoutACross) {
  const Node soap = level.Child("ShowerGel"), cross = level.Child("Wrong"), tick = level.Child("Right");
  Frames(240);
  const Vec rest = soap.Position();
  Press(rest);
  for (Node spot : level.Child("Dirt").Children()) {
    const Vec way = spot.Position() - rest;
    Move(rest + Vec(way.x / 1.25f, way.y)), Frames(2);  // it is quicker than the finger
  }
  EXPECT_FALSE(tick.IsShown());
  Lift(), Frames(40);
  EXPECT_TRUE(tick.IsShown());
  EXPECT_FALSE(cross.IsShown());
  ExpectNear(soap.Position(), rest);
}

}  // namespace
