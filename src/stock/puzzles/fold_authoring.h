// Geometry for authors of paper-fold sheets.
#ifndef STOCK_PUZZLES_FOLD_AUTHORING_H
#define STOCK_PUZZLES_FOLD_AUTHORING_H

#include "puzzles/fold/authoring.h"

namespace Fold {

Vec GetIntersectionWithRectangle(Segment inImage);  // where the line crosses the image's border, or {0, 0}
// Mirrors the point at the line y = m x + c
std::pair<double, double> FoldPoint(double x, double y, double m, double c);

}  // namespace Fold
#endif
