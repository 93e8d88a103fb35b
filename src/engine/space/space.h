// What the frame, contacts and the drawing need of things in space. Bullet's headers stay within this folder.
// While no collider or body is in space, there is no world, and none of this does anything.
#ifndef ENGINE_SPACE_SPACE_H
#define ENGINE_SPACE_SPACE_H

#include "engine/collider.h"

namespace engine::inside {

struct Object;

void StepSpace(Seconds);           // in each physics step
Object* WithBodyInSpace(Object*);  // it, or the nearest above it that has one; none: nothing

// Those that touch after the last step, or have bounced in it, some twice. Of two that nobody hears, none may be told.
// The list stands until the next call.
const std::vector<std::pair<Collider*, Collider*>>& MeetingsInSpace(bool (*isHeard)(const Collider&));

// For the drawing, things stand where they are between two steps.
void GlideInSpace(float shareOfStep);
void EndGlidingInSpace();

}  // namespace engine::inside
#endif
