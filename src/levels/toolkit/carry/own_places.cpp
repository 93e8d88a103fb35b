#include "levels/toolkit/carry/own_places.h"

#include "levels/toolkit/guide/mistake_hint.h"

namespace {

float Size(Rect area) { return area.width * area.height; }

bool WouldHide(Node thing, Rect there, const OwnPlaces& places) {
  constexpr float leastShare = 0.25;  // smallest overlap that hides an object, as a fraction of the smaller rectangle
  auto covered = [=](const OwnPlace& place) { return place.area.OverlapArea(there); };
  const auto below = std::ranges::max_element(places, {}, covered);
  return below != places.end() && below->whose != thing &&
         covered(*below) > leastShare * std::min(Size(there), Size(below->area));
}

}  // namespace

bool IsInTheWay(Node thing, const OwnPlaces& places) { return WouldHide(thing, thing.Bounds(), places); }

void SendBackIfInTheWay(Node thing, const OwnPlaces& places, Vec takenFrom, Vec first) {
  if (!IsInTheWay(thing, places)) return;
  Rect before = thing.Bounds();
  before.x += takenFrom.x - thing.Position().x, before.y += takenFrom.y - thing.Position().y;
  SendBack(thing, WouldHide(thing, before, places) ? first : takenFrom);
}

std::vector<Node> AlmostInPlace(const OwnPlaces& places) {
  std::vector<Node> near;
  for (const OwnPlace& place : places) {
    if (place.isHome) continue;
    if (place.area.OverlapArea(place.whose.Bounds()) == 0) return {};
    near.push_back(place.whose);
  }
  return near;
}
