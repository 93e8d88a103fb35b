#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

struct AlpacaBath : InLevel {
  AlpacaBath() : InLevel("AlpacaBath") {}
};

// The level's own script lets go early, and has to pull.
TEST_F(AlpacaBath, ADryerThatIsHeldOverTheAlpacaBlowsAtOnce) {
  play::Script script = play::ReadScriptOf("AlpacaBath");
  auto isDryer = [](const play::Line& line) { return std::ranges::count(line.words, "HairDryer") > 0; };
  script.lines.erase(std::ranges::find_if(script.lines, isDryer), script.lines.end());
  play::Hand hand([] { Frames(1); });
  ASSERT_EQ(play::PlayOn(script, hand), "");
  EXPECT_EQ(play::PlayOn(play::ScriptFrom("drag HairDryer to Alpaca for 0.5\nwon", "held"), hand), "");
}

}  // namespace
