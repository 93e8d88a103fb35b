#include "stock/foundation/polygons.h"

#include <cfloat>

namespace Util {

namespace {

constexpr float nearly = 0.00001f;

float FlatDot(Vec a, Vec b) { return Dot({a.x, a.y}, b); }  // dot product of x and y only
int Sign(float value) { return std::abs(value) <= nearly ? 0 : value > 0 ? 1 : -1; }

// Positive if the point lies to the left of the line, negative to the right. No tolerance.
float Side(Segment line, Vec point) { return Vector2Cross(line.to - line.from, point - line.from); }

bool AreApart(float a, float b, float c, float d) {
  return std::max(a, b) < std::min(c, d) || std::max(c, d) < std::min(a, b);
}

template <class F> bool AnyEdge(const Polygon& polygon, F isRight) {
  for (size_t i = 0; i < polygon.size(); i++)
    if (isRight(polygon[i], polygon[(i + 1) % polygon.size()])) return true;
  return false;
}

}  // namespace

int SignVector2Cross(Vec l, Vec r) { return Sign(Vector2Cross(l, r)); }

bool IsPointOnLine(Vec point, Vec start, Vec end) {
  return SignVector2Cross(point - start, point - end) == 0 && FlatDot(point - start, point - end) <= 0;
}

bool IsPointOnConvexPolygonBoundary(Vec point, const Polygon& polygon) {
  return AnyEdge(polygon, [=](Vec from, Vec to) { return IsPointOnLine(point, from, to); });
}

bool IsPointInConvexPolygon(Vec point, const Polygon& polygon) {
  auto isOnLeft = [=](Vec from, Vec to) { return SignVector2Cross(to - from, point - from) == 1; };
  bool isFirstOnLeft = polygon.empty() || isOnLeft(polygon[0], polygon[1 % polygon.size()]);
  return !AnyEdge(polygon, [=](Vec from, Vec to) { return isOnLeft(from, to) != isFirstOnLeft; });
}

bool IsPointInTriangle(Vec point, const Polygon& triangle) {
  float a = Side({triangle[0], triangle[1]}, point), b = Side({triangle[1], triangle[2]}, point);
  float c = Side({triangle[2], triangle[0]}, point);
  return a * b > 0 && b * c > 0;
}

bool IsLineIntersection(Segment a, Segment b) {
  if (AreApart(a.from.x, a.to.x, b.from.x, b.to.x) || AreApart(a.from.y, a.to.y, b.from.y, b.to.y)) return false;
  return Side(a, b.from) * Side(a, b.to) < 0 && Side(b, a.from) * Side(b, a.to) < 0;
}

Vec CalculateStraightLineIntersectPoint(Segment a, Segment b) {
  Vec way = a.to - a.from, otherWay = b.to - b.from;
  return a.from + way * (Vector2Cross(b.from - a.from, otherWay) / Vector2Cross(way, otherWay));
}

// Measures the distance to each edge's infinite line, not to the edge itself.
Vec CalculateNearestConvexPolygonBoundaryPoint(Vec point, const Polygon& polygon, int& edgeIndex) {
  Vec nearest;
  float least = FLT_MAX;
  edgeIndex = 0;
  for (size_t i = 0; i < polygon.size(); i++) {
    Vec from = polygon[i], way = polygon[(i + 1) % polygon.size()] - from;
    way = Length(way) > nearly ? way / Length(way) : Vec();
    Vec foot = from + way * FlatDot(point - from, way);
    float distance = FlatDot(point - foot, point - foot);
    if (distance < least) least = distance, nearest = foot, edgeIndex = int(i);
  }
  return nearest;
}

// The origin itself has no direction, and sorts as if it were straight up.
void SortPointsByClockwise(std::vector<Vec>& points) {
  auto turn = [](Vec point) {
    float angle = std::atan2(point.x, point.y);  // 0 is up, growing clockwise
    return angle < 0 ? angle + 2 * float(M_PI) : angle;
  };
  std::ranges::sort(points,
                    [=](Vec a, Vec b) { return std::pair(turn(a), Length(a)) < std::pair(turn(b), Length(b)); });
}

}  // namespace Util
