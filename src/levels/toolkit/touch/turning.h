// How a finger turns a thing: as far as it goes around the thing's middle. One that only trembles turns nothing.
#ifndef LEVELS_TOOLKIT_TOUCH_TURNING_H
#define LEVELS_TOOLKIT_TOUCH_TURNING_H

#include "engine/geometry.h"
#include "game/level.h"

class Turning {
 public:
  Turning() = default;
  Turning(Node thing, const Finger& finger)  // that takes hold of it now
      : middle_(thing.Position()), first_(finger.WorldPoint()), last_(first_), firstAngle_(thing.Angles().z) {}

  std::optional<float> AngleFor(const Finger& finger) {  // to which it has led the thing, if it has moved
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
