/*
 * Checks the bookkeeping of links in a one-line stroke: which moves are accepted, how a stroke
 * ends, what undoing gives back and when a covering path exists. Outcome replays a path on a fresh
 * Stroke and puts the result into words, so that one table can hold figures, paths and endings.
 */
#include "puzzles/oneline/stroke.h"

#include <gtest/gtest.h>

namespace Dot {
namespace {

using Lines = std::vector<DotLineModel>;
constexpr bool plain = false, twice = true, oneWay = true;

// `path` must hold at least the start point. The number in a refusal is the position in the path,
// not the point. Being finished is asked first, so it takes precedence over a dead end.
std::string Outcome(const Lines& lines, const std::vector<int>& path) {
  Stroke stroke(lines);
  stroke.BeginAt(path[0]);
  for (size_t i = 1; i < path.size(); i++)
    if (!stroke.TryConnect(path[i])) return "refused at " + std::to_string(i);
  return stroke.IsFinished() ? "finished" : stroke.IsAtDeadEnd() ? "dead end" : "goes on";
}

// Point 3 has the links {2, 3} and {3, 1}, whose lower points are 2 and 1. So neighbour 1 comes
// first although its link is listed last.
TEST(Stroke, NeighboursAreSortedByLowerPointOfTheirLink) {
  EXPECT_EQ(Stroke({{1, 2}, {2, 3}, {3, 1}}).Neighbours(3), (std::vector{1, 2}));
}

TEST(Stroke, LinksDecideWhetherAStrokeIsFinishedOrStuck) {
  const Lines row{{1, 2}, {2, 3}}, roundabout{{2, 1}, {1, 3}, {3, 2, plain, oneWay}};
  // A `twice` link listed in both directions can be passed two times: 1, 2, 3, 2, 3 fails at the
  // third pass between 2 and 3. Listed once, as in the last case, it is used up after one pass.
  const Lines spurs{{1, 2}, {2, 3, twice}, {3, 2, twice}, {2, 4, twice}, {4, 2, twice}, {2, 5}};
  const struct {
    Lines lines;
    std::vector<int> path;
    const char* outcome;
  } cases[] = {{row, {3, 2, 1}, "finished"},
               {row, {2, 1}, "dead end"},
               {row, {1, 3}, "refused at 1"},
               {row, {1, 2, 1}, "refused at 2"},
               {roundabout, {2, 1, 3, 2}, "finished"},
               {roundabout, {2, 3}, "refused at 1"},
               {roundabout, {3, 1, 2}, "dead end"},  // only the link from 3 to 2 is left, and it is one-way
               {spurs, {1, 2, 3}, "goes on"},
               {spurs, {1, 2, 3, 2, 3}, "refused at 4"},
               {spurs, {1, 2, 3, 2, 5}, "dead end"},
               {spurs, {1, 2, 4, 2, 3, 2, 5}, "finished"},
               {{{1, 2}, {2, 3, twice}}, {1, 2, 3}, "finished"}};
  for (const auto& given : cases)
    EXPECT_EQ(Outcome(given.lines, given.path), given.outcome) << testing::PrintToString(given.path);
}

// The second Undo still returns 1, but it takes away the start point along with the last link, so
// the stroke has no current point afterwards.
TEST(Stroke, UndoRestoresLinksAndFinallyTheStartPoint) {
  Stroke stroke({{1, 2, twice}, {2, 1, twice}, {1, 3}});
  stroke.BeginAt(1);
  ASSERT_TRUE(stroke.TryConnect(2) && stroke.TryConnect(1));
  EXPECT_EQ(stroke.Undo(), 2);
  EXPECT_EQ(stroke.NowPoint(), 2);
  EXPECT_EQ(stroke.Links()[0].PassesLeft(), 1);
  EXPECT_EQ(stroke.Undo(), 1);
  EXPECT_FALSE(stroke.NowPoint());
  EXPECT_FALSE(stroke.Undo());
}

// The path 3, 1, 2, 1 would cover the links too, so the first check also pins the end from which
// the solution starts.
TEST(Stroke, SolutionExistsOnlyIfOneStrokeCoversAllLinks) {
  EXPECT_EQ(SolutionOf({{1, 2, twice}, {2, 1, twice}, {1, 3}}), (std::vector{1, 2, 1, 3}));
  for (const Lines& broken : {Lines{}, Lines{{1, 2}, {3, 4}}, Lines{{1, 2}, {2, 1}}, Lines{{1, 1}}})
    EXPECT_TRUE(SolutionOf(broken).empty());
}

}  // namespace
}  // namespace Dot
