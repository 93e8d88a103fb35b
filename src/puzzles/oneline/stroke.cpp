/*
 * Keeps the drawn path and the number of passes over each link in step. BeginAt sets the first
 * point, TryConnect adds a link if the rules allow it, and Undo takes the last one back.
 * SolutionOf replays a level's links through the same rules to check them.
 */
#include "puzzles/oneline/stroke.h"

namespace Dot {

Stroke::Stroke(const std::vector<DotLineModel>& lines) {
  auto lowerPoint = [](const Link& link) { return std::min(link.start, link.end); };
  for (const DotLineModel& line : lines) {
    const Link link{line.StartGridPosition, line.EndGridPosition, line.IsDoubleLine, line.HasOneDirection};
    if (LinkBetween(link.start, link.end)) continue;
    // A link goes behind the last one with the same lower point: adding 5-1 to 1-2, 3-4 gives 1-2,
    // 5-1, 3-4.
    const auto last = std::ranges::find(links_.rbegin(), links_.rend(), lowerPoint(link), lowerPoint);
    links_.insert(last == links_.rend() ? links_.end() : last.base(), link);
  }
}

std::optional<size_t> Stroke::LinkBetween(int point, int otherPoint) const {
  // Direction doesn't matter here: 2-5 and 5-2 are the same link.
  for (size_t i = 0; i < links_.size(); i++)
    if (std::minmax(links_[i].start, links_[i].end) == std::minmax(point, otherPoint)) return i;
  return std::nullopt;
}

std::vector<int> Stroke::Neighbours(int point) const {
  std::vector<int> neighbours;
  for (const Link& link : links_)
    if (link.start == point || link.end == point) neighbours.push_back(link.start == point ? link.end : link.start);
  return neighbours;
}

std::optional<int> Stroke::NowPoint() const { return path_.empty() ? std::nullopt : std::optional(path_.back()); }

bool Stroke::IsFinished() const { return HasConnectedLine() && std::ranges::all_of(links_, &Link::passes); }

bool Stroke::IsAtDeadEnd() const {
  return HasConnectedLine() && !IsFinished() &&
         std::ranges::none_of(Neighbours(path_.back()), [this](int point) { return MayGoTo(point); });
}

bool Stroke::MayGoTo(int otherPoint) const {
  const auto found = path_.empty() ? std::nullopt : LinkBetween(path_.back(), otherPoint);
  if (!found) return false;
  const Link& link = links_[*found];
  // A double link may be drawn both ways, even if it is marked as one-way.
  return link.PassesLeft() > 0 && (link.isDouble || !link.isOneWay || link.end == otherPoint);
}

void Stroke::BeginAt(int point) {
  Reset();
  path_ = {point};
}

bool Stroke::TryConnect(int otherPoint) {
  if (!MayGoTo(otherPoint)) return false;
  links_[*LinkBetween(path_.back(), otherPoint)].passes++;
  path_.push_back(otherPoint);
  return true;
}

std::optional<int> Stroke::Undo() {
  if (!HasConnectedLine()) return std::nullopt;
  const int from = path_[path_.size() - 2];
  links_[*LinkBetween(from, path_.back())].passes--;
  path_.pop_back();
  // A single point isn't kept as a stroke, so undoing the only link leaves the path empty, though
  // its start is still returned.
  if (!HasConnectedLine()) path_.clear();
  return from;
}

void Stroke::Reset() {
  path_.clear();
  for (Link& link : links_) link.passes = 0;
}

std::vector<int> SolutionOf(const std::vector<DotLineModel>& lines) {
  if (lines.empty()) return {};
  Stroke stroke(lines);
  std::vector<int> points{lines[0].StartGridPosition};
  stroke.BeginAt(points[0]);
  for (const DotLineModel& line : lines) {
    const int start = line.StartGridPosition, end = line.EndGridPosition;
    // Each link must begin where the previous one ended, lead to another point and have a pass
    // left. One failure rejects the whole solution.
    if (start != points.back() || start == end || !stroke.TryConnect(end)) return {};
    points.push_back(end);
  }
  return points;
}

}  // namespace Dot
