#include "play/skill.h"

#include <cmath>

#include "engine/body.h"
#include "engine/camera.h"
#include "engine/geometry.h"
#include "engine/time.h"
#include "play/game.h"
#include "play/stage.h"

namespace play {

namespace {

constexpr float margin = 100;  // in phone pixels, at the left and right edges of the screen
constexpr float berth = 24;    // the wheel must be free within this many degrees on each side of its lowest point

constexpr float cruise = 2.2;  // height above the next ring at which the ball is kept
// In seconds: how far the ball's height is predicted, and how long before a ring the taps stop.
constexpr float ahead = 0.2, fall = 0.3;
constexpr float ringReach = 1.6;  // a ring that lies farther behind the ball than this counts as missed

Node NextRing(Node ball, Node rings) {
  for (Node ring : rings.Children())
    if (const Vec way = ring.Position() - ball.Position(); way.x > (way.y > 1.2f ? ringReach : -ringReach)) return ring;
  return {};
}

bool NeedsFlap(Node ball, Node ring) {
  const Vec way = ring.Position() - ball.Position(), speed = ball.Get<Body>()->Velocity();
  const bool dropsIn = speed.x * fall + 0.4f > way.x;
  return !dropsIn && speed.y * ahead < way.y + cruise;
}

}  // namespace

std::optional<Vec> WhereToHunt(std::string_view name) {
  std::vector<Vec> places;
  for (Node node : FindAll(name))
    if (Ref<Collider> collider = node.Get<Collider>(); node.IsShown() && (!collider || collider->IsEnabled()))
      places.push_back(ScreenPointOf(node));
  auto aside = [](Vec place) { return std::abs(place.x - Screen().Centre().x); };
  std::erase_if(places, [&](Vec place) { return aside(place) > Screen().width / 2 - Pixels(margin); });
  if (places.empty()) return {};
  return std::ranges::min(places, {}, aside);
}

bool IsClearBelow(Node wheel) {
  return std::ranges::none_of(wheel.All<Collider>(), [&](Node part) {
    return part.IsShown() && std::abs(SignedAngle({0, -1}, part.Position() - wheel.Position())) < berth;
  });
}

void Flap(Hand& hand, Node ball, Node rings, Seconds time) {
  for (const Seconds end = GameTime() + time; GameTime() < end && ball && !IsOver(); hand.Wait(0s)) {
    if (const Node ring = NextRing(ball, rings); !ring || !NeedsFlap(ball, ring)) continue;
    hand.Press({Screen().width / 2, Screen().height / 8});
    hand.Wait(0.05s);
    hand.Lift();
    hand.Wait(0.12s);
  }
}

}  // namespace play
