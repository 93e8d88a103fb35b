// Points, lines and polygons in the plane. A polygon's last corner leads back to its first.
#ifndef STOCK_FOUNDATION_POLYGONS_H
#define STOCK_FOUNDATION_POLYGONS_H

#include "engine/engine.h"

namespace Util {

using Polygon = std::vector<Vec>;
struct Segment {
  Vec from, to;
};

constexpr float Vector2Cross(Vec l, Vec r) { return l.x * r.y - l.y * r.x; }
int SignVector2Cross(Vec l, Vec r);
bool IsPointOnLine(Vec point, Vec start, Vec end);  // also at its ends
bool IsPointOnConvexPolygonBoundary(Vec point, const Polygon& polygon);
bool IsPointInConvexPolygon(Vec point, const Polygon& polygon);  // the edges belong to a clockwise one
bool IsPointInTriangle(Vec point, const Polygon& triangle);
bool IsLineIntersection(Segment a, Segment b);                  // they cross, and don't only touch
Vec CalculateStraightLineIntersectPoint(Segment a, Segment b);  // of the endless lines
Vec CalculateNearestConvexPolygonBoundaryPoint(Vec point, const Polygon& polygon, int& edgeIndex);
void SortPointsByClockwise(std::vector<Vec>& points);  // around the origin, from the top

}  // namespace Util

#endif
