/*
 * Turns an outline into evenly spaced points, cuts stretches out of it, and decides when the
 * needle has traced one. Zone turns positions of the tip into crossings, from which Tracing works
 * out the end where the current trace began. Follow must run for a position before CheckSuccess,
 * which reads that state.
 */
#include "levels/arcade/biscuits/groove.h"

namespace biscuits {

// The step must be above zero. The distance left over carries on around a corner: with sides of 1
// and a step of 0.3, the first side gets 0, 0.3, 0.6 and 0.9, and the next one begins at 0.2. A
// side without length adds no point.
Points EvenlyAround(const Points& corners, float step) {
  Points points;
  float next = 0;  // distance from the beginning of this side to the next point
  for (size_t i = 0; i < corners.size(); i++) {
    const Vec side = corners[(i + 1) % corners.size()] - corners[i];
    for (; next < Length(side); next += step) points.push_back(corners[i] + side * (next / Length(side)));
    next -= Length(side);
  }
  return points;
}

Points Stretch(const Points& outline, Vec from, Vec to) {
  auto nearest = [&](Vec place) {
    return size_t(std::ranges::min_element(outline, {}, [&](Vec point) { return Length(point - place); }) -
                  outline.begin());
  };
  const size_t count = outline.size(), first = nearest(from), last = nearest(to);
  // Adding count - 1 modulo count goes one point back. Of 10 points, 8 to 1 is 3 steps ahead and
  // runs 8, 9, 0, 1; 1 to 8 would be 7, so it runs 1, 0, 9, 8.
  const size_t step = (last + count - first) % count <= count / 2 ? 1 : count - 1;
  Points stretch = {outline[first]};
  for (size_t i = first; i != last;) stretch.push_back(outline[i = (i + step) % count]);
  return stretch;
}

Zone::Crossing Zone::Follow(Vec tip) {
  const bool isIn = std::ranges::any_of(points_, [&](Vec point) { return Length(point - tip) <= reach_; });
  if (std::exchange(hasTip_, isIn) == isIn) return Crossing::None;
  return isIn ? Crossing::Enter : Crossing::Exit;
}

// The zones around both ends have a larger radius than that of the whole stretch, so that a fast needle doesn't jump
// over them.
Tracing::Tracing(const Points& stretch, float reach, float successDis)
    : stretch_(stretch),
      area_(stretch, reach),
      left_{stretch.front(), Zone({stretch.front()}, reach * 1.3f)},
      right_{stretch.back(), Zone({stretch.back()}, reach * 1.3f)},
      successDis_(successDis) {}

void Tracing::Follow(Vec tip) {
  // area_ is updated before the ends, as FollowAt reads it. A slip off the groove beside an end
  // keeps the trace while the tip hasn't left that end's zone.
  if (area_.Follow(tip) == Zone::Crossing::Exit && (left_.isOut || right_.isOut)) state_ = EnterDirection::None;
  FollowAt(left_, EnterDirection::Left, tip);
  FollowAt(right_, EnterDirection::Right, tip);
}

void Tracing::FollowAt(End& end, EnterDirection direction, Vec tip) {
  const Zone::Crossing crossing = end.zone.Follow(tip);
  if (crossing == Zone::Crossing::Exit) {
    end.isOut = true;
    if (!area_.HasTip()) state_ = EnterDirection::None;
  } else if (end.zone.HasTip() && state_ == EnterDirection::None) {
    end.isOut = false;
    state_ = direction;
  }
}

bool Tracing::CheckSuccess(Vec dot) {
  if (!area_.HasTip()) return false;
  dots_.push_back(dot);
  const auto isTraced = [this](Vec point) {
    return std::ranges::any_of(dots_, [&](Vec dot) { return Length(dot - point) <= successDis_; });
  };
  if (std::ranges::all_of(stretch_, isTraced)) return true;
  if (state_ == EnterDirection::None) return false;
  End& begun = state_ == EnterDirection::Left ? left_ : right_;
  const End& other = state_ == EnterDirection::Left ? right_ : left_;
  // farthestDot begins as the end itself, so a single trace has to come near the opposite end.
  if (Length(dot - other.farthestDot) <= successDis_) return true;
  if (Length(dot - begun.point) > Length(begun.farthestDot - begun.point)) begun.farthestDot = dot;
  return false;
}

}  // namespace biscuits
