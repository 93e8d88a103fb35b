// Alternative start positions for the toys of a triple-match level: a pyramid of layers, and fixed rotations.
#ifndef STOCK_PUZZLES_SPAWN_PYRAMID_H
#define STOCK_PUZZLES_SPAWN_PYRAMID_H

#include "puzzles/triple_match/spawn_places.h"

namespace TripleMatch {

class SpawnPyramid {
 public:
  SpawnPyramid(SpawnPlaces room, int count);

  const std::vector<Vec>& Coordinates() const { return coordinateList_; }
  Vec GetRandomPos();  // returns the next position, or a random one when all are used
  // Shuffles the layers that `count` toys need, and the remaining layers separately
  void GenerateAimRandomPos(int count);
  void ShuffleCoordinates();

 private:
  Vec minPosition_, maxPosition_;
  std::vector<Vec> coordinateList_;
  size_t currentIndex_ = 0;
};

// Rotations for the toys of the first level.
constexpr Vec GetGuideRot(int index) { return index < 3 ? Vec(-65, -42.235, 33.908) : Vec(25.22, -6.615, 12.759); }

}  // namespace TripleMatch
#endif
