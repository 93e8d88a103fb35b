// Geometry of line segments, for drawing creases and for tools that lay out fold lines.
#ifndef PUZZLES_FOLD_AUTHORING_H
#define PUZZLES_FOLD_AUTHORING_H

#include "puzzles/fold/sheet.h"

namespace Fold {

std::optional<Vec> LineIntersectsSegment(Segment, Segment);    // the point where they cross; empty if they don't
Segment MoveAlongNormalAndIntersect(Segment, float distance);  // returns the segment moved to its left by `distance`

}  // namespace Fold
#endif
