// The groove around the figure of a biscuit, as plain geometry. Finds out which parts of the groove the needle has
// traced.
#ifndef LEVELS_ARCADE_BISCUITS_GROOVE_H
#define LEVELS_ARCADE_BISCUITS_GROOVE_H

#include "engine/values.h"

namespace biscuits {

using engine::Vec;
using Points = std::vector<Vec>;

Points EvenlyAround(const Points& corners, float step);   // points on a closed outline, about `step` apart
Points Stretch(const Points& outline, Vec from, Vec to);  // part of the outline between two points, the shorter way

// The area around some points. Follow reports when the needle's tip enters or leaves it.
class Zone {
 public:
  enum class Crossing { None, Enter, Exit };
  Zone(Points points, float reach) : points_(std::move(points)), reach_(reach) {}
  Crossing Follow(Vec tip);
  bool HasTip() const { return hasTip_; }

 private:
  Points points_;
  float reach_;
  bool hasTip_ = false;
};

// Tells when a stretch of the groove is traced. The needle may trace it from one end to the other without leaving it,
// or from both ends until the traces meet; or dots may cover the whole stretch, in any order.
class Tracing {
 public:
  Tracing(const Points& stretch, float reach, float successDis);
  void Follow(Vec tip);
  // Ends the current trace. Call this when the needle jumps to another place.
  void Lift() { state_ = EnterDirection::None; }
  bool CheckSuccess(Vec dot);  // adds a dot, and returns whether the stretch is traced now

 private:
  enum class EnterDirection { None, Left, Right };
  struct End {
    Vec point;
    Zone zone;
    Vec farthestDot = point;  // the farthest dot that was traced from this end
    bool isOut = false;
  };
  void FollowAt(End&, EnterDirection, Vec tip);

  Points stretch_, dots_;
  Zone area_;
  End left_, right_;
  float successDis_;
  EnterDirection state_ = EnterDirection::None;
};

}  // namespace biscuits
#endif
