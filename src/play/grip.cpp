/*
 * Steers the finger by feedback: each frame, Lead measures how far the node still is from its
 * target, nudges the finger by part of that, and then checks whether the node came along. These
 * checks feed two counters, from which IsAway, IsLost and IsEmpty judge. Carry repeats Lead along
 * a smooth path and stops early once the node is lost.
 */
#include "play/grip.h"

#include "play/stage.h"

namespace play {

namespace {
// Must stay above the 4 pixels below which SeeWhetherItFollows ignores a frame, or the doubt would
// never end.
constexpr float inDoubt = 6;  // highest speed in phone pixels per frame, while the node doesn't follow the finger
}

Vec Grip::Point() const { return node_ && !leadsFinger_ ? ScreenPointOf(node_) : hand_.Point(); }

bool Grip::IsAway() const {
  return !node_ || !node_.IsShown() || framesLeftBehind_ > (leadsFinger_ && !HasFollowed() ? 90 : 12);
}
bool Grip::IsLost() const { return HasFollowed() && IsAway(); }
bool Grip::IsEmpty() const { return node_ != Node() && IsAway(); }

void Grip::Lead(Vec want) {
  Vec way = want - hand_.Point();
  if (leadsFinger_) {
    if (node_) last_ = ScreenPointOf(node_), asked_ = way;
  } else if (!IsAway()) {
    last_ = ScreenPointOf(node_), way = asked_ = (want - last_) * 0.7f;
    if (HasFollowed() && framesLeftBehind_ > 0)
      way = asked_ = asked_ * std::min(1.f, Pixels(inDoubt) / std::max(Length(asked_), 1.f));
  }
  hand_.Nudge(way);
  SeeWhetherItFollows();
}

void Grip::SeeWhetherItFollows() {
  if (!node_ || Length(asked_) < Pixels(4)) return;
  Vec moved = ScreenPointOf(node_) - last_;
  // If 10 pixels to the right were asked for, the node must move more than 1.5 to the right.
  bool follows = Dot(moved, asked_) > 0.15f * Dot(asked_, asked_);
  if (HasFollowed() && Length(moved) > 3 * Length(asked_)) follows = false;  // the node flies by itself
  framesFollowed_ += follows;
  framesLeftBehind_ = follows ? 0 : framesLeftBehind_ + 1;
}

void Grip::Carry(Vec goal) {
  Vec from = Point(), way = goal - from;
  int frames = std::max(15, int(Length(way) / Pixels(1600) * 60));
  // Up to 40 extra frames let a lagging node catch up.
  for (int i = 1; i <= frames + 40 && !IsLost(); i++) {
    float fraction = std::min(1.f, float(i) / frames);
    fraction = fraction * fraction * (3 - 2 * fraction);
    bool isThere = IsAway() || Length(ScreenPointOf(node_) - goal) < Pixels(5);
    if (i > frames && isThere) break;
    Lead(from + way * fraction);
  }
}

}  // namespace play
