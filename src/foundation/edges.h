// How far a thing reaches with all its parts.
#ifndef FOUNDATION_EDGES_H
#define FOUNDATION_EDGES_H

#include <functional>

#include "engine/engine.h"

Rect WithSeenParts(Node thing);

// The first one that is right, from the middle outwards
std::optional<Vec> PointWithin(Rect place, const std::function<bool(Vec)>& isRight);

// The x at which it is just out of sight, whatever the screen's shape. Parts that are hidden may be shown on the way.
float BeyondLeftEdge(Node thing);
float BeyondRightEdge(Node thing);
float BeyondNearerEdge(Node thing);

#endif
