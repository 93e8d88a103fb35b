#include "play/grip.h"

#include "play/stage.h"

namespace play {

namespace {
constexpr float inDoubt = 6;  // highest speed in phone pixels per frame, while the node doesn't follow the finger
}

Vec Grip::Point() const { return thing_ && !leadsFinger_ ? PointOf(thing_) : hand_.Point(); }

bool Grip::IsAway() const {
  return !thing_ || !thing_.IsShown() || framesLeftBehind_ > (leadsFinger_ && !HasFollowed() ? 90 : 12);
}
bool Grip::IsLost() const { return HasFollowed() && IsAway(); }
bool Grip::IsEmpty() const { return thing_ != Node() && IsAway(); }

void Grip::Lead(Vec want) {
  Vec way = want - hand_.Point();
  if (leadsFinger_) {
    if (thing_) last_ = PointOf(thing_), asked_ = way;
  } else if (!IsAway()) {
    last_ = PointOf(thing_), way = asked_ = (want - last_) * 0.7f;
    if (HasFollowed() && framesLeftBehind_ > 0)
      way = asked_ = asked_ * std::min(1.f, Pixels(inDoubt) / std::max(Length(asked_), 1.f));
  }
  hand_.Nudge(way);
  SeeWhetherItFollows();
}

void Grip::SeeWhetherItFollows() {
  if (!thing_ || Length(asked_) < Pixels(4)) return;
  Vec moved = PointOf(thing_) - last_;
  bool follows = Dot(moved, asked_) > 0.15f * Dot(asked_, asked_);
  if (HasFollowed() && Length(moved) > 3 * Length(asked_)) follows = false;  // the node flies by itself
  framesFollowed_ += follows;
  framesLeftBehind_ = follows ? 0 : framesLeftBehind_ + 1;
}

void Grip::Carry(Vec goal) {
  Vec from = Point(), way = goal - from;
  int frames = std::max(15, int(Length(way) / Pixels(1600) * 60));
  for (int i = 1; i <= frames + 40 && !IsLost(); i++) {
    float share = std::min(1.f, float(i) / frames);
    share = share * share * (3 - 2 * share);
    bool isThere = IsAway() || Length(PointOf(thing_) - goal) < Pixels(5);
    if (i > frames && isThere) break;
    Lead(from + way * share);
  }
}

}  // namespace play
