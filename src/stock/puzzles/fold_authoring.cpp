/*
 * Finds where a line meets the image's border, trying the sides in a fixed order, and mirrors
 * points at a line.
 */
#include "stock/puzzles/fold_authoring.h"

namespace Fold {

Vec GetIntersectionWithRectangle(Segment inImage) {
  const Vec corners[] = {{0, 0}, {ImageWidth, 0}, {ImageWidth, ImageHeight}, {0, ImageHeight}};
  for (int i = 0; i < 4; i++)
    if (auto crossing = LineIntersectsSegment(inImage, {corners[i], corners[(i + 1) % 4]})) return *crossing;
  return {};
}

std::pair<double, double> FoldPoint(double x, double y, double m, double c) {
  // The x of the line's nearest point: for (0, 2), m = 1 and c = 0 it is 1, which gives (2, 0).
  const double foot = ((y - c) * m + x) / (m * m + 1);
  return {2 * foot - x, 2 * (foot * m + c) - y};
}

}  // namespace Fold
