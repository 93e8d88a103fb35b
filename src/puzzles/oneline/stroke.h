// The rules of the one-line puzzle: a figure made of links, and the stroke through it. Points are grid numbers.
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
  explicit Stroke(const std::vector<DotLineModel>&);  // repeated links are merged

  const std::vector<Link>& Links() const { return links_; }  // grouped by their lower point number, not sorted
  std::optional<size_t> LinkBetween(int point, int otherPoint) const;
  std::vector<int> Neighbours(int point) const;

  std::optional<int> NowPoint() const;  // the end of the stroke; empty before it begins
  bool HasConnectedLine() const { return path_.size() > 1; }
  bool IsFinished() const;  // every link is drawn at least once
  bool IsAtDeadEnd() const;

  void BeginAt(int point);  // discards the stroke and begins a new one
  bool TryConnect(int otherPoint);
  // Removes the last link and returns the point it came from. If that was the only link, the stroke is then empty.
  std::optional<int> Undo();
  void Reset();

 private:
  bool MayGoTo(int otherPoint) const;

  std::vector<Link> links_;
  std::vector<int> path_;
};

// The points in the order of the level file. Empty if the links don't form a single valid stroke.
std::vector<int> SolutionOf(const std::vector<DotLineModel>&);

}  // namespace Dot
#endif
