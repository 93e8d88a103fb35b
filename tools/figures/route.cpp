#include "route.h"

#include <cmath>
#include <stdexcept>

namespace figures {
namespace {

constexpr float fingerRoom = 0.9f;  // a stroke snaps to a point that is closer than this, in grid cells
constexpr float bow = 0.08f;        // height of a slightly curved stroke, as a fraction of its length
constexpr float signRoom = 2;       // shortest link that can carry an arrow or a badge
constexpr int mostDoubles = 3;

bool Touches(const Link& link, Vec point) { return link.from == point || link.to == point; }
bool HasRoomForSign(const Link& link) { return Length(link.to - link.from) >= signRoom; }
std::string Said(Vec point) { return std::to_string(int(point.x)) + "," + std::to_string(int(point.y)); }

// The position on the link that is nearest to the point, from 0 at the link's start to 1 at its end
float NearestOn(const Link& link, Vec point) {
  const Vec way = link.to - link.from;
  return std::clamp(Dot(point - link.from, way) / Dot(way, way), 0.f, 1.f);
}

float Distance(Vec point, const Link& link) {
  return Length(link.from + (link.to - link.from) * NearestOn(link, point) - point);
}

std::vector<Vec> PointsOf(const std::vector<Link>& links) {
  std::vector<Vec> points;
  for (const Link& link : links)
    for (Vec end : {link.from, link.to})
      if (!std::ranges::count(points, end)) points.push_back(end);
  return points;
}

std::vector<Link> CutAt(const std::vector<Vec>& points, const std::vector<Link>& lines) {
  std::vector<Link> links;
  for (const Link& line : lines) {
    std::vector<Vec> stops;
    for (Vec point : points) {
      const float distance = Distance(point, line);
      if (distance < 0.001f) stops.push_back(point);
      else if (distance < fingerRoom) throw std::runtime_error(Said(point) + " is too close to a link");
    }
    std::ranges::sort(stops, {}, [&](Vec stop) { return Length(stop - line.from); });
    for (size_t i = 1; i < stops.size(); i++) {
      if (Length(stops[i] - stops[i - 1]) <= 1) throw std::runtime_error(Said(stops[i]) + " is too close to a point");
      auto isSame = [&](const Link& link) { return Touches(link, stops[i - 1]) && Touches(link, stops[i]); };
      if (std::ranges::none_of(links, isSame)) links.push_back({stops[i - 1], stops[i]});
    }
  }
  return links;
}

// Throws if a slightly curved stroke along a link would snap to another point that is linked to one of its ends.
void CheckCurvedStrokes(const std::vector<Link>& links) {
  for (const Link& stroke : links)
    for (const Link& other : links) {
      if (Touches(stroke, other.from) == Touches(stroke, other.to)) continue;
      const Vec point = Touches(stroke, other.from) ? other.to : other.from;
      const float fraction = NearestOn(stroke, point);
      const float height = 4 * fraction * (1 - fraction) * bow * Length(stroke.to - stroke.from);
      if (Distance(point, stroke) < fingerRoom + height)
        throw std::runtime_error(Said(point) + " is too near to a curved stroke from " + Said(stroke.from) + " to " +
                                 Said(stroke.to));
    }
}

// Returns the points where an odd number of single links meet. If there are at most two, one stroke can draw all links:
// these points are its ends.
std::vector<Vec> OddPoints(const std::vector<Link>& links) {
  std::vector<Vec> odd;
  for (const Link& link : links)
    for (Vec end : {link.from, link.to})
      if (!link.isDouble && !std::erase(odd, end)) odd.push_back(end);
  return odd;
}

// Turns `count` of the links, beginning at index `first`, into double links, so that one stroke can draw them all.
// Tries all combinations, and returns false if none works.
bool MakeDouble(std::vector<Link>& links, int count, size_t first = 0) {
  if (count == 0) return OddPoints(links).size() <= 2;
  for (size_t i = first; i < links.size(); i++) {
    if (!HasRoomForSign(links[i])) continue;
    links[i].isDouble = true;
    if (MakeDouble(links, count - 1, i + 1)) return true;
    links[i].isDouble = false;
  }
  return false;
}

// Hierholzer's algorithm: walks until it is stuck, and adds the loops it has missed on the way back. So the route is
// built from its end.
void Walk(Vec from, std::vector<Link>& left, std::vector<Link>& route) {
  for (;;) {
    auto next = std::ranges::find_if(left, [&](const Link& link) { return Touches(link, from); });
    if (next == left.end()) return;
    Link step = *next;
    left.erase(next);
    if (step.from != from) std::swap(step.from, step.to);
    Walk(step.to, left, route);
    route.insert(route.begin(), step);
  }
}

void SpreadArrows(std::vector<Link>& route, int arrows) {
  std::vector<Link*> fit;
  for (Link& link : route)
    if (!link.isDouble && HasRoomForSign(link)) fit.push_back(&link);
  if (std::ssize(fit) < arrows) throw std::runtime_error("there is no room for so many arrows");
  for (int i = 0; i < arrows; i++) fit[fit.size() * (2 * i + 1) / (2 * arrows)]->isOneWay = true;
}

}  // namespace

std::vector<Link> Route(const std::vector<Link>& lines, int arrows) {
  std::vector<Link> links = CutAt(PointsOf(lines), lines), route;
  if (links.empty()) throw std::runtime_error("the figure has no links");
  CheckCurvedStrokes(links);
  for (int doubles = 0; !MakeDouble(links, doubles); doubles++)
    if (doubles == mostDoubles) throw std::runtime_error("too many points have an odd number of links");

  const std::vector<Vec> ends = OddPoints(links);
  std::vector<Link> left = links;
  std::ranges::copy_if(links, std::back_inserter(left), &Link::isDouble);
  Walk(ends.empty() || std::ranges::count(ends, links[0].from) ? links[0].from : ends[0], left, route);
  if (!left.empty()) throw std::runtime_error("no link leads to " + Said(left[0].from));
  SpreadArrows(route, arrows);
  return route;
}

}  // namespace figures
