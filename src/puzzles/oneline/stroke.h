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
  bool operator==(const Link&) const = default;
};

class Stroke {
 public:
  Stroke() = default;
  // Of a figure that a stroke finishes if it draws them in this order. A link that is named again is the same one.
  explicit Stroke(const std::vector<DotLineModel>&);

  const std::vector<Link>& Links() const { return links_; }  // those that share their lower point stand together
  std::optional<size_t> LinkBetween(int point, int otherPoint) const;
  std::vector<int> Neighbours(int point) const;

  std::optional<int> FirstPoint() const;   // where the stroke began,
  std::optional<int> NowPoint() const;     // where it is,
  std::optional<int> PointBefore() const;  // and from where it came there
  bool HasConnectedLine() const { return path_.size() > 1; }
  bool IsFinished() const;  // every link is drawn, a double one at least once
  bool IsAtDeadEnd() const;

  void BeginAt(int point);  // whatever was drawn is wiped
  bool TryConnect(int otherPoint);
  std::optional<int> Undo();  // where the link began. With its only link the stroke loses its beginning, too
  void LeaveDeadEnd();        // back to where it can still finish the figure, or to a point where that can begin
  void Reset();
  bool operator==(const Stroke&) const = default;

 private:
  bool MayGoTo(int otherPoint) const;
  bool CanFinish() const;
  bool IsHopeless() const;

  std::vector<Link> links_;
  std::vector<int> path_;
};

// The points in the order in which a level file visits them. None if that is no stroke that finishes the figure.
std::vector<int> SolutionOf(const std::vector<DotLineModel>&);

}  // namespace Dot
#endif
