#include "levels/sorting/let_go_on.h"

namespace {

// The place that `thing` overlaps most, if that is more than the fraction `leastShare` of its own area.
std::optional<size_t> PlaceBelow(Rect thing, const std::vector<Rect>& places, float leastShare) {
  std::optional<size_t> found;
  float most = leastShare * thing.width * thing.height;
  for (size_t i = 0; i < places.size(); i++) {
    const float covered = places[i].OverlapArea(thing);
    if (covered > most) most = covered, found = i;
  }
  return found;
}

}  // namespace

std::optional<size_t> LetGoOn(const std::vector<Rect>& places, Node thing, Ref<Picker> hand) {
  std::optional<size_t> found;
  for (float share : {0.5f, 0.15f})  // with less than 15 %, the object only grazes the place
    if (!found) found = hand->FindWhereLetGo(thing, [&] { return PlaceBelow(thing.Bounds(), places, share); });
  return found;
}
