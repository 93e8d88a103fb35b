// Angles, turns, curves, and one point that follows another.
#ifndef ENGINE_GEOMETRY_H
#define ENGINE_GEOMETRY_H

#include "engine/values.h"

namespace engine {

Vec Unit(Vec vector);  // one unit long; no way stays none

Vec NearestBetween(Vec from, Vec to, Vec point);  // of the straight way from the one to the other

float SignedAngle(Vec from, Vec to, Vec axis = {0, 0, 1});  // -180 to 180; counter-clockwise is positive

// Turns are given as Node has them: three angles in degrees.
float AngleBetween(Vec turn, Vec otherTurn);          // 0 to 180
Vec BlendAngles(Vec from, Vec to, float share);       // on the shortest way through space
Vec AnglesToward(Vec direction, Vec up = {0, 1, 0});  // z points there, y as far up as it can

// Carries something around an axis of the world: where it is then, and how it is turned.
Vec TurnedAbout(Vec position, Vec centre, Vec axis, float degrees);
Vec TurnedAbout(Vec angles, Vec axis, float degrees);

// One step of a point that follows another, softly and without swinging past it. Keep its speed from step to step.
Vec Follow(Vec point, Vec target, Vec& speed, Seconds smoothing, Seconds step, float topSpeed = 1e9f);

Vec BezierCurve(Vec from, Vec bend, Vec to, float share);
Vec BezierCurve(Vec from, Vec bend, Vec secondBend, Vec to, float share);

}  // namespace engine
#endif
