// Places for the toys of a level in neat layers, each smaller than the one below.
#ifndef STOCK_SPAWN_PYRAMID_H
#define STOCK_SPAWN_PYRAMID_H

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

}  // namespace TripleMatch
#endif
