// The rules of the one-line puzzle: a figure, and the stroke that is drawn through it. Points are grid numbers.
#ifndef PUZZLES_ONELINE_STROKE_H
#define PUZZLES_ONELINE_STROKE_H

#include "puzzles/oneline/dot_level_model.h"

namespace Dot {

struct Link {
  int start = 0, end = 0;
  bool isDouble = false, isOneWay = false;
  int passes = 0;
  int PassesLeft() const { return (isDouble ? 2 : 1) - passes; }
};

class Stroke {
 public:
  Stroke() = default;
  explicit Stroke(const std::vector<DotLineModel>&);  // a link that is named again is the same one

  const std::vector<Link>& Links() const { return links_; }  // those that share their lower point stand together
  std::optional<size_t> LinkBetween(int point, int otherPoint) const;
  std::vector<int> Neighbours(int point) const;

  std::optional<int> NowPoint() const;  // where the stroke is
  bool HasConnectedLine() const { return path_.size() > 1; }
  bool IsFinished() const;  // every link is drawn, a double one at least once
  bool IsAtDeadEnd() const;

  void BeginAt(int point);  // whatever was drawn is wiped
  bool TryConnect(int otherPoint);
  std::optional<int> Undo();  // where the link began. With its only link the stroke loses its beginning, too
  void Reset();

 private:
  bool MayGoTo(int otherPoint) const;

  std::vector<Link> links_;
  std::vector<int> path_;
};

// The points in the order in which a level file visits them. None if that is no stroke that finishes the figure.
std::vector<int> SolutionOf(const std::vector<DotLineModel>&);

}  // namespace Dot
#endif
