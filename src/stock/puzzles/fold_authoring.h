// More geometry for whoever lays out the lines of a sheet.
#ifndef STOCK_PUZZLES_FOLD_AUTHORING_H
#define STOCK_PUZZLES_FOLD_AUTHORING_H

#include "puzzles/fold/authoring.h"

namespace Fold {

Vec GetIntersectionWithRectangle(Segment inImage);  // where it crosses the picture's edge, else {0, 0}
std::pair<double, double> FoldPoint(double x, double y, double m, double c);  // mirrored at y = m x + c

}  // namespace Fold
#endif
