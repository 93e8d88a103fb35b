#include "levels/toolkit/level_test.h"
#include "play/script.h"

namespace {

struct AlpacaBath : InLevel {
  AlpacaBath() : InLevel("AlpacaBath") {}
};

TEST_F(AlpacaBath, DryerStartsWhenTheFingerThatBroughtItPullsDown) {
  play::Script script = play::ReadScriptOf("AlpacaBath");
  auto isDryer = [](const play::Line& line) { return std::ranges::count(line.words, "HairDryer") > 0; };
  script.lines.erase(std::ranges::find_if(script.lines, isDryer), script.lines.end());
  play::Hand hand([] { Frames(1); });
  ASSERT_EQ(play::PlayOn(script, hand), "");

  const Ref<Puppet> alpaca = level.Child("Alpaca").Get<Puppet>();
  Frames(300), Press(level.Child("HairDryer").Position()), Move({0, 0}), Frames(120);
  Press({2, -8}, 1), Frames(30);
  EXPECT_EQ(alpaca->Progress(), 0) << "both fingers only rest";
  Move({0, -1}), Move({0, -2}), Frames(30);
  EXPECT_GT(alpaca->Progress(), 0);
}

}  // namespace
