#include "play/guard.h"

#include <cmath>

#include "engine/body.h"
#include "engine/camera.h"
#include "engine/geometry.h"
#include "play/game.h"
#include "play/stage.h"

namespace play {

namespace {

constexpr float fingerSpeed = 30;  // in phone pixels per frame
constexpr float post = 2;          // height above the balloon at which the shield waits
constexpr float reach = 4.5;       // obstacles farther from the balloon are ignored
constexpr float lane = 1.2;        // an obstacle is dangerous if its x is this near to the balloon's
constexpr float ahead = 0.25;      // seconds for which an obstacle's movement is predicted
constexpr float within = 0.2;

// The point of an obstacle that is nearest to the balloon
Vec NearestPoint(const Outline& shape, Vec ward) {
  Vec nearest = shape.corners[0];
  for (Vec from = shape.corners.back(); Vec to : shape.corners) {
    const Vec point = NearestOnSegment(from, to, ward);
    if (Length(point - ward) < Length(nearest - ward)) nearest = point;
    from = to;
  }
  return nearest + (ward - nearest) * (shape.radius / Length(ward - nearest));
}

// Where the shield should go: to the nearest dangerous obstacle, between it and the balloon's x, to push it outwards.
// Without such an obstacle, above the balloon.
Vec WhereToStrike(Vec ward) {
  Vec goal = ward + Vec(0, post);
  float shortest = reach;
  for (Ref<Collider> node : CollidersNear(ward, reach, {.triggers = false})) {
    const Ref<Body> body = node.Get<Body>();
    if (!body || body->Type() != BodyType::Dynamic) continue;
    const Vec point = NearestPoint(node->WorldShape(), ward), way = point - ward;
    const float soon = way.x + body->Velocity().x * ahead;
    const bool isInLane = std::abs(way.x) < lane || std::abs(soon) < lane || soon * way.x < 0;
    if (!isInLane || way.y < -0.5f || Length(way) > shortest) continue;
    shortest = Length(way);
    goal = point - Vec(std::copysign(within, node->Bounds().Centre().x - ward.x), 0);
  }
  return goal;
}

}  // namespace

void Guard(Hand& hand, Node ward, Node shield, Seconds time) {
  for (int frames = int(time.count() * 60); frames > 0 && ward && !IsOver(); frames--) {
    const Vec way = (WorldToScreen(WhereToStrike(ward.Position())) - ScreenPointOf(shield)) * 0.6f;
    hand.Nudge(way * (Pixels(fingerSpeed) / std::max(Length(way), Pixels(fingerSpeed))));
  }
}

}  // namespace play
