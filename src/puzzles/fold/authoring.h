// Geometry for whoever lays out the lines of a sheet.
#ifndef PUZZLES_FOLD_AUTHORING_H
#define PUZZLES_FOLD_AUTHORING_H

#include "puzzles/fold/sheet.h"

namespace Fold {

std::optional<Vec> LineIntersectsSegment(Segment, Segment);    // where they cross; parallel ones never do
Segment MoveAlongNormalAndIntersect(Segment, float distance);  // to its left

}  // namespace Fold
#endif
