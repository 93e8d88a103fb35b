// The groove around the figure of a biscuit, as plain lines: where a needle is on it, and how far it has traced it.
#ifndef LEVELS_ARCADE_BISCUITS_GROOVE_H
#define LEVELS_ARCADE_BISCUITS_GROOVE_H

#include "engine/values.h"

namespace biscuits {

using engine::Vec;
using Points = std::vector<Vec>;

Points EvenlyAround(const Points& corners, float step);   // of a closed outline; about so far from each other
Points Stretch(const Points& outline, Vec from, Vec to);  // the shorter way between the points nearest to these

// All that is near some points, which lie close together. It notices when the needle's tip comes and goes.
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

// A stretch is traced from one of its ends, without leaving it. What is done from the left and from the right adds up.
// However the needle has come and gone: what looks traced is.
class Tracing {
 public:
  Tracing(const Points& stretch, float reach, float successDis);
  void Follow(Vec tip);
  void Lift() { state_ = EnterDirection::None; }  // the needle comes down somewhere else
  bool CheckSuccess(Vec dot);                     // true: with this one it is through

 private:
  enum class EnterDirection { None, Left, Right };
  struct End {
    Vec point;
    Zone zone;
    Vec drewClosestPoint = point;  // the farthest dot from here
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
