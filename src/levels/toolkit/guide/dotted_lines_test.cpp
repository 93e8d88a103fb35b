// Dotted lines around the area that the player has to work on.
#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct DottedLines : OnStage {};

TEST_F(DottedLines, DottedLineWidthMatchesCameraView) {
  DotLiHelper dots;
  EXPECT_FALSE(dots.GetLastLineObj());
  dots.DrawDottedLineWithPositionList(stage, {{{0, 0}, {1, 0}, {1, 1}}, {{5, 5}, {6, 5}, {6, 6}}});
  Ref<Line> first = stage.Child(0).Get<Line>();
  float width = first->Width();
  dots.ClearDottedLineWithIndex(2), dots.ClearDottedLineWithIndex(-1);
  EXPECT_TRUE(first.IsShown());

  MainCamera()->SetSize(MainCamera()->Size() * 2);
  dots.DrawDottedLineWith2dPositionList(stage, {{{0, 0}, {3000, 0}, {3000, 3000}}}, 2);
  MainCamera()->SetSize(MainCamera()->Size() / 2);
  EXPECT_FALSE(first.IsShown());
  Ref<Line> line = dots.GetLastLineObj();
  EXPECT_FLOAT_EQ(line->Width(), width);
  EXPECT_NEAR(line->Length(), 12 + 12 + 12 * std::sqrt(2), 0.01);
  EXPECT_EQ(line.ToWorld(line->Points()[2]), Vec(6, -6));
  stage.Child(2).Destroy();
  dots.ClearDottedLineWithIndex(0), dots.ClearDottedLineImage();
}

}  // namespace
