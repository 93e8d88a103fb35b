// What the frame, contacts and the drawing need of bodies. Box2D's headers stay within this folder.
#ifndef ENGINE_BODIES_BODIES_H
#define ENGINE_BODIES_BODIES_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

void StepBodies(Seconds);          // in each physics step
void RemoveFromBodies(Collider&);  // bodies don't feel it any more

Object* WithBody(Object*);                    // it, or the nearest above it that has a body; none: nothing
bool DoPass(const Object&, const Object&);    // their layers never meet
std::uint32_t LayersPassedBy(const Object&);  // a bit for each

// Whether solid colliders touch is for the bodies to say: one that bounces is gone again at the end of the step.
bool AreLeftToBodies(const Collider&, const Collider&);
std::vector<std::pair<Collider*, Collider*>> MeetingsOfBodies();  // some twice

// Steps are no frames. While this is kept, things stand where they are between two steps, so that they glide.
inline float shareOfStep = 0;  // that has gone by since the last one
struct DrawnBetweenSteps {
  DrawnBetweenSteps();
  ~DrawnBetweenSteps();
};

}  // namespace engine::inside
#endif
