#include "levels/toolkit/carry/own_places.h"

#include "levels/toolkit/guide/mistake_hint.h"

namespace {

float Size(Rect area) { return area.width * area.height; }

bool WouldHide(Node node, Rect there, const OwnPlaces& places) {
  // smallest overlap that hides an object, as a fraction of the smaller rectangle
  constexpr float leastFraction = 0.25;
  auto covered = [=](const OwnPlace& place) { return place.area.OverlapArea(there); };
  const auto below = std::ranges::max_element(places, {}, covered);
  return below != places.end() && below->whose != node &&
         covered(*below) > leastFraction * std::min(Size(there), Size(below->area));
}

}  // namespace

bool IsInTheWay(Node node, const OwnPlaces& places) { return WouldHide(node, node.Bounds(), places); }

void SendBackIfInTheWay(Node node, const OwnPlaces& places, Vec takenFrom, Vec first) {
  if (!IsInTheWay(node, places)) return;
  Rect before = node.Bounds();
  before.x += takenFrom.x - node.Position().x, before.y += takenFrom.y - node.Position().y;
  SendBack(node, WouldHide(node, before, places) ? first : takenFrom);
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
