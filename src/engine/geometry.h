// Vector geometry: angles, rotations in 3D, Bézier curves, and a point that follows another one.
#ifndef ENGINE_GEOMETRY_H
#define ENGINE_GEOMETRY_H

#include "engine/values.h"

namespace engine {

Vec Unit(Vec vector);  // the same direction with length 1; a zero vector stays zero

// The point on the line segment from `from` to `to` that is nearest to `point`
Vec NearestOnSegment(Vec from, Vec to, Vec point);

// In degrees, from -180 to 180; counter-clockwise is positive
float SignedAngle(Vec from, Vec to, Vec axis = {0, 0, 1});

// Rotations are three angles in degrees, as in Node::Angles.
float AngleBetween(Vec turn, Vec otherTurn);        // from 0 to 180
Vec BlendAngles(Vec from, Vec to, float fraction);  // interpolates along the shortest rotation
// A rotation whose z axis points in this direction, and its y axis as far `up` as possible
Vec AnglesToward(Vec direction, Vec up = {0, 1, 0});

// Rotates a position around an axis through `centre`, or a rotation around an axis. Both axes are in world space.
Vec TurnedAbout(Vec position, Vec centre, Vec axis, float degrees);
Vec TurnedAbout(Vec angles, Vec axis, float degrees);

// Moves a point one step closer to its target, smoothly and without overshooting. Pass the same `speed` variable in
// every step: it keeps the velocity.
Vec SmoothFollow(Vec point, Vec target, Vec& speed, Seconds smoothing, Seconds step, float topSpeed = 1e9f);

Vec BezierCurve(Vec from, Vec bend, Vec to, float fraction);
Vec BezierCurve(Vec from, Vec bend, Vec secondBend, Vec to, float fraction);

}  // namespace engine
#endif
