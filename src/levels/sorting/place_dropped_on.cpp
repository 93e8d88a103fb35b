#include "levels/sorting/place_dropped_on.h"

namespace {

// The place that `node` overlaps most, if that is more than the fraction `leastFraction` of its own area.
std::optional<size_t> PlaceBelow(Rect node, const std::vector<Rect>& places, float leastFraction) {
  std::optional<size_t> found;
  float most = leastFraction * node.width * node.height;
  for (size_t i = 0; i < places.size(); i++) {
    const float covered = places[i].OverlapArea(node);
    if (covered > most) most = covered, found = i;
  }
  return found;
}

}  // namespace

std::optional<size_t> PlaceDroppedOn(const std::vector<Rect>& places, Node node, Ref<Picker> hand) {
  std::optional<size_t> found;
  for (float fraction : {0.5f, 0.15f})  // with less than 15 %, the object only grazes the place
    if (!found) found = hand->FindWhereLetGo(node, [&] { return PlaceBelow(node.Bounds(), places, fraction); });
  return found;
}
