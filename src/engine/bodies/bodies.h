// The interface of 2D physics for the rest of the engine. Only this folder includes Box2D's headers.
#ifndef ENGINE_BODIES_BODIES_H
#define ENGINE_BODIES_BODIES_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

void StepBodies(Seconds);          // runs one physics step
void RemoveFromBodies(Collider&);  // removes a collider from the simulation

Object* NearestBody(Object*);                        // the node itself or its nearest parent with a Body, or null
bool IgnoreEachOther(const Object&, const Object&);  // whether their object layers ignore each other
std::uint32_t IgnoredLayers(const Object&);          // bit mask of the object layers that this node's layer ignores

// Returns whether Box2D reports the contacts of these two colliders. For all others, the engine tests after the step
// whether they touch. That test would miss bodies that have already bounced off.
bool AreReportedByBox2D(const Collider&, const Collider&);
// Pairs that touched in the last step; some are listed twice.
std::vector<std::pair<Collider*, Collider*>> TouchingPairs();

// Physics steps and frames don't coincide. While a DrawnBetweenSteps exists, bodies are shown at interpolated positions
// between their last two steps, so that they move smoothly.
inline float stepProgress = 0;  // time since the last step, as a fraction of a step
struct DrawnBetweenSteps {
  DrawnBetweenSteps();
  ~DrawnBetweenSteps();
};

}  // namespace engine::inside
#endif
