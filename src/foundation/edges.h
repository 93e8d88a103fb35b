// Bounds of a node with its children, and positions just outside the view.
#ifndef FOUNDATION_EDGES_H
#define FOUNDATION_EDGES_H

#include <functional>

#include "engine/engine.h"

Rect WithSeenParts(Node node);

// Returns the first point of `place` for which isRight returns true, searching from the centre outwards.
std::optional<Vec> PointWithin(Rect place, const std::function<bool(Vec)>& isRight);

// Returns the x to which the node must move to be just outside the view, with all its children. Hidden children count,
// as they may appear while the node moves.
float BeyondLeftEdge(Node node);
float BeyondRightEdge(Node node);
float BeyondNearerEdge(Node node);

#endif
