// The interface of 3D physics for the rest of the engine. Only this folder includes Bullet's headers. Without any 3D
// collider or body there is no physics world, and these functions do nothing.
#ifndef ENGINE_SPACE_SPACE_H
#define ENGINE_SPACE_SPACE_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

void StepSpace(Seconds);         // runs one physics step
Object* NearestBody3D(Object*);  // the node itself or its nearest parent with a Body3D, or null

// Returns the pairs of colliders that touch after the last step, or have bounced in it; some are listed twice. Pairs
// may be missing if `isHeard` is false for both. The list is valid until the next call.
const std::vector<std::pair<Collider*, Collider*>>& TouchingPairs3D(bool (*isHeard)(const Collider&));

// Between these two calls, bodies are shown at interpolated positions between their last two steps.
void Interpolate3D(float stepProgress);
void EndInterpolation3D();

}  // namespace engine::inside
#endif
