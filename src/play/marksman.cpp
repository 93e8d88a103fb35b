/*
 * Picks a target near the middle of the screen, and tells whether the space under a wheel is free.
 */
#include "play/marksman.h"

#include <cmath>

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/geometry.h"
#include "play/stage.h"

namespace play {

namespace {

constexpr float margin = 100;  // pixels at the edges of the screen
constexpr float berth = 24;    // degrees to each side

}  // namespace

std::optional<Vec> WhereToHunt(std::string_view name) {
  std::vector<Vec> places;
  for (Node thing : FindAll(name))
    if (thing.IsShown()) places.push_back(PointOf(thing));
  auto aside = [](Vec place) { return std::abs(place.x - Screen().Centre().x); };
  // On a screen 1080 wide, places more than 440 from the centre are dropped.
  std::erase_if(places, [&](Vec place) { return aside(place) > Screen().width / 2 - margin; });
  if (places.empty()) return {};
  return std::ranges::min(places, {}, aside);
}

bool IsClearBelow(Node wheel) {
  return std::ranges::none_of(wheel.All<Collider>(), [&](Node part) {
    // Only a part's position counts: 1 aside and 3 below is 18 degrees, in the way; 1 aside and 2
    // below is 27, clear.
    return part.IsShown() && std::abs(SignedAngle({0, -1}, part.Position() - wheel.Position())) < berth;
  });
}

}  // namespace play
