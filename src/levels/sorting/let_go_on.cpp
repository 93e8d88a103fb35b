#include "levels/sorting/let_go_on.h"

int LetGoOn(const std::vector<Rect>& places, Rect thing) {
  constexpr float leastShare = 0.15;  // of the thing: less is an edge that it only grazes
  int found = -1;
  float most = leastShare * thing.width * thing.height;
  for (size_t i = 0; i < places.size(); i++) {
    const float covered = places[i].OverlapArea(thing);
    if (covered > most) most = covered, found = int(i);
  }
  return found;
}
