// Geometry for whoever lays out the lines of a sheet.
#ifndef PUZZLES_FOLD_AUTHORING_H
#define PUZZLES_FOLD_AUTHORING_H

#include "puzzles/fold/sheet.h"

namespace Fold {

std::optional<Vec> LineIntersectsSegment(Segment, Segment);    // where they cross; parallel ones never do
Vec GetIntersectionWithRectangle(Segment inImage);             // where it crosses the picture's edge, else {0, 0}
Segment MoveAlongNormalAndIntersect(Segment, float distance);  // to its left
std::pair<double, double> FoldPoint(double x, double y, double m, double c);  // mirrored at y = m x + c

}  // namespace Fold
#endif
