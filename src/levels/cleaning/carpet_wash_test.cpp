// Tests the carpet levels with careless strokes, and the steps that they report.
#include "levels/cleaning/step_recorder_test.h"
#include "levels/toolkit/level_test.h"

namespace {

// Plays whole carpet levels with rough strokes and compares the reported steps with the expected
// text. Scribble works a tool until its step ends or 27 strokes are made, then lifts and gives the
// tool 120 frames to fly back. The carpets with the same flow share one parameterized test, while
// the capybara and cat levels also have tests of their own.
struct CarpetLevel : InLevel {
  using InLevel::InLevel;

  // Wide, uneven strokes that never follow an edge
  void Scribble(std::string name) {
    Node tool = level.Child(name);
    Rect rug = level.Child("Rug").Bounds();
    Vec finger = tool.Position();
    Press(finger);
    for (int stroke = 0; stroke < 27 && IsAtWork(tool); stroke++) {
      // Multiplying by 37 scatters the strokes without repeating a column: 0, 0.37, 0.74, 0.11 and
      // so on. They stay between 15% and 85% of the rug's width.
      float across = float(stroke * 37 % 100) / 100;
      Vec goal{rug.x + rug.width * (0.15f + 0.7f * across), rug.y + rug.height * (stroke % 2 ? 0.85f : 0.05f)};
      // Aims from where the tool really is, not from the finger, so the tool arrives even if it
      // doesn't follow one to one. With a gap of 12 and an exact tool, each of the six steps is 2.
      for (int step = 6; step > 0; step--) Move(finger += (goal - tool.Position()) / float(step));
    }
    Lift(), Frames(120);
  }
  // Also false for a tool used out of turn, which then makes no strokes at all.
  static bool IsAtWork(Node tool) { return tool.Child("Bristles").IsShown(); }
};

struct Wash {
  std::string level;
  std::vector<std::string> tools;
  std::string reports;
};

struct CarpetWashing : CarpetLevel, testing::WithParamInterface<Wash> {
  CarpetWashing() : CarpetLevel(GetParam().level) {}
};

TEST_P(CarpetWashing, QuickScrubbingFinishesEachStepAndEachIsReported) {
  StepRecorder::Begin();
  for (const std::string& tool : GetParam().tools) Scribble(tool);
  EXPECT_EQ(StepRecorder::steps, GetParam().reports);
}

// The first "Squeegee" and the second "Vacuum" are used at the wrong time, and must have no effect.
const std::vector<std::string> sixTools{"Squeegee", "Vacuum", "Sprayer", "Vacuum", "Nozzle", "Squeegee"};
// The names must match the strings that the levels pass to EndStep, including the spelling of the
// first. The recorder puts a space after each name, hence the one at the end.
const std::string fourSteps = "vacumnRubbishes spreadFoam washFoam removeDirt ";
INSTANTIATE_TEST_SUITE_P(
    Carpets, CarpetWashing,
    testing::Values(
        Wash{"CarpetClean_Rubbishes_1", sixTools, fourSteps}, Wash{"CarpetClean_Round", sixTools, fourSteps},
        Wash{"CarpetClean_Lion", sixTools, fourSteps}, Wash{"CarpetClean_Oval", sixTools, fourSteps},
        Wash{"CarpetClean_KaPiBaLa",
             {"Nozzle", "Sprayer", "Scrubber", "Nozzle", "Sprayer", "Scrubber", "Nozzle", "Squeegee"},
             "ChongShui_First spreadFoam daPaoPao ChongShui_Second spreadFoam daPaoPao washFoam removeDirt "}),
    [](const auto& info) { return info.param.level; });

struct CapybaraCarpetLevel : CarpetLevel {
  CapybaraCarpetLevel() : CarpetLevel("CarpetClean_KaPiBaLa") {}
};

TEST_F(CapybaraCarpetLevel, SprayerLeavesOnlyAfterItsSecondUse) {
  const Node sprayer = level.Child("Sprayer");
  // The second "Sprayer" comes before the rinse and is out of turn, so it must fly back to the old
  // resting place. Its new place is set when the second foaming is done.
  for (const char* tool : {"Nozzle", "Sprayer", "Scrubber", "Sprayer", "Nozzle"}) Scribble(tool);
  ExpectNear(sprayer.Position(), {3.51, -1.43});
  Scribble("Sprayer");
  ExpectNear(sprayer.Position(), {8.75, -1.43});
}

struct CatCarpetLevel : CarpetLevel {
  CatCarpetLevel() : CarpetLevel("CleanCatCarpet") {}
};

TEST_F(CatCarpetLevel, ToysWaitForCatAndQuickScrubbingCleansCarpet) {
  Node cat = level.Child("BeginCat"), toy = level.Child("RedYarn"), roller = level.Child("HairTool");
  Press(toy.Position()), Lift(), Frames(40);
  EXPECT_TRUE(toy.IsShown());

  Vec rest = roller.Position(), aside = rest + Vec(-0.5, -0.3);
  Press(rest), Move(aside), Lift(), Frames(40);
  ExpectNear(roller.Position(), aside);
  // Left a little aside, the roller stays there, but flicked onto the carpet before its turn it
  // must fly home.
  Press(aside), Flick({0, 0}), Frames(40);
  ExpectNear(roller.Position(), rest);

  Press(cat.Position()), Move(level.Child("Bed").Position()), Lift(), Frames(2);
  for (Node item : level.Child("RemoveRoot").Children()) Press(item.Position()), Lift(), Frames(40);
  EXPECT_FALSE(toy.IsShown());

  Scribble("HairTool");
  EXPECT_EQ(level.Child("Hair").Get<CoverageLayer>()->AlphaCount(), 0);
  EXPECT_GT(level.Child("Roll").ChildCount(), 10);
  // The hair gathers on the roll as child nodes, and their number has to stay bounded however long
  // the rubbing lasts.
  EXPECT_LE(level.Child("Roll").ChildCount(), 60);
  // The hair roller passed over the prints as well, and must not have wiped them.
  EXPECT_EQ(level.Child("Print").Get<CoverageLayer>()->AlphaRatio(), 1);
  Scribble("PrintTool");
  EXPECT_EQ(level.Child("Print").Get<CoverageLayer>()->AlphaCount(), 0);
}

}  // namespace
