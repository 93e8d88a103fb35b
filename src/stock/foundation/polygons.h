// Shuffled lists, points and polygons in the plane, pictures in another size, dates.
#ifndef STOCK_FOUNDATION_POLYGONS_H
#define STOCK_FOUNDATION_POLYGONS_H

#include "engine/draw/picture.h"
#include "engine/time.h"
#include "stock/foundation/chance_and_paths.h"

namespace Util {

// Each item in turn changes places with one that isn't the last. So the last one never stays where it was, and two
// always change places. With a number only the first ones have their turn.
template <class List> List& Shuffle(List& items, size_t shuffleNum = SIZE_MAX, std::optional<int> seed = {}) {
  std::mt19937 random = UtilSet::MakeRandom(seed);
  if (items.size() < 2) return items;
  std::uniform_int_distribution<size_t> partner(0, items.size() - 2);
  for (size_t i = 0; i < std::min(shuffleNum, items.size()); i++) std::swap(items[i], items[partner(random)]);
  return items;
}

// Exchanges two of them wherever `contrast` says so: with "greater" the smallest comes first.
template <class T, class F> void Sequence(std::vector<T>& items, F contrast) {
  for (size_t i = 0; i < items.size(); i++)
    for (size_t k = i + 1; k < items.size(); k++)
      if (contrast(items[i], items[k])) std::swap(items[i], items[k]);
}

// ---- In the plane. A polygon's last corner leads back to its first.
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

// ---- Pictures
draw::Picture ScaleTexture(const draw::Picture& source, float width, float height);
inline draw::Picture Resize(const draw::Picture& source, int x, int y) { return ScaleTexture(source, x, y); }

// ---- Dates
int DateDiff(std::string_view start, std::string_view end);  // whole days; 0 if one is no date
std::string GetMonthName(const std::string& month);          // "1" is "January"
bool IsInSameWeek(DateTime start, DateTime end);             // weeks begin on Monday

}  // namespace Util

#endif
