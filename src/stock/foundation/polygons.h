// 2D geometry: points, lines and polygons. Polygons are closed implicitly.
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
bool IsPointOnLine(Vec point, Vec start, Vec end);  // also true for both end points
bool IsPointOnConvexPolygonBoundary(Vec point, const Polygon& polygon);
// Points on the edges are inside only if the polygon is clockwise
bool IsPointInConvexPolygon(Vec point, const Polygon& polygon);
bool IsPointInTriangle(Vec point, const Polygon& triangle);
bool IsLineIntersection(Segment a, Segment b);                  // true if they cross, not if they only touch
Vec CalculateStraightLineIntersectPoint(Segment a, Segment b);  // intersection of the infinite lines through a and b
Vec CalculateNearestConvexPolygonBoundaryPoint(Vec point, const Polygon& polygon, int& edgeIndex);
void SortPointsByClockwise(std::vector<Vec>& points);  // sorts by angle around the origin, starting straight up

}  // namespace Util

#endif
