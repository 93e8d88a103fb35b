#include "levels/care/attentive.h"

constexpr int feelings = 4;  // the track
constexpr float widestGlance = 0.13, nearestLook = 2, easing = 0.18;

void Attentive::EveryFrame(Seconds) {
  Vec glance;
  for (const Finger& finger : Fingers(1)) {
    Vec way = finger.WorldPoint() - gaze_.Position();
    glance = way * (widestGlance / std::max(Length(way), nearestLook));
  }
  gaze_.SetLocalPosition(gaze_.LocalPosition() + (ahead_ + glance - gaze_.LocalPosition()) * easing);
}

void Attentive::Enjoy() {
  if (!leaning_.IsRunning()) leaning_ = LeanIn();
}

Sequence Attentive::LeanIn() {
  Ref<Puppet> puppet = object.Get<Puppet>();
  co_await puppet->PlayOver(feelings, "enjoys");
  puppet->Clear(feelings);
  co_await 0.8s;  // it looks what the hand is doing
}
COMPONENT(Attentive);
