// The x at which a thing is just out of sight with all its parts, whatever the screen's shape.
#ifndef LEVELS_TOOLKIT_PROPS_EDGES_H
#define LEVELS_TOOLKIT_PROPS_EDGES_H

#include "engine/engine.h"

float BeyondLeftEdge(Node thing);
float BeyondRightEdge(Node thing);
float BeyondNearerEdge(Node thing);

#endif
