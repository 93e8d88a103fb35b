// Rotates a node by a finger that circles around the node's centre. Tiny movements are ignored.
#ifndef LEVELS_TOOLKIT_TOUCH_TURNING_H
#define LEVELS_TOOLKIT_TOUCH_TURNING_H

#include "engine/geometry.h"
#include "game/level.h"

class Turning {
 public:
  Turning() = default;
  Turning(Node node, const Finger& finger)  // create it when the finger grabs the node
      : middle_(node.Position()), first_(finger.WorldPoint()), last_(first_), firstAngle_(node.Angles().z) {}

  // The node's new angle in degrees; empty if the finger has hardly moved
  std::optional<float> AngleFor(const Finger& finger) {
    constexpr float leastMove = 0.1;
    const Vec point = finger.WorldPoint();
    if (Length(point - last_) <= leastMove) return std::nullopt;
    last_ = point;
    return firstAngle_ + SignedAngle(first_ - middle_, point - middle_);
  }

 private:
  Vec middle_, first_, last_;
  float firstAngle_ = 0;
};

#endif
