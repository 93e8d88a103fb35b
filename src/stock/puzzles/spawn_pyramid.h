// Other ways for the toys of a level to begin: in neat layers, each smaller than the one below, or turned.
#ifndef STOCK_PUZZLES_SPAWN_PYRAMID_H
#define STOCK_PUZZLES_SPAWN_PYRAMID_H

#include "puzzles/triple_match/spawn_places.h"

namespace TripleMatch {

class SpawnPyramid {
 public:
  SpawnPyramid(SpawnPlaces room, int count);

  const std::vector<Vec>& Coordinates() const { return coordinateList_; }
  Vec GetRandomPos();                    // the next one; when there are no more, any
  void GenerateAimRandomPos(int count);  // shuffles the layers that so many need, and the others apart from them
  void ShuffleCoordinates();

 private:
  Vec minPosition_, maxPosition_;
  std::vector<Vec> coordinateList_;
  size_t currentIndex_ = 0;
};

// Of the toys of the very first level
constexpr Vec GetGuideRot(int index) { return index < 3 ? Vec(-65, -42.235, 33.908) : Vec(25.22, -6.615, 12.759); }

}  // namespace TripleMatch
#endif
