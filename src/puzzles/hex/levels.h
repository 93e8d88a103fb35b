// The five levels of the hexagons. Each has a picture of its own, and its board lies in HexPuzzle.data.
#ifndef PUZZLES_HEX_LEVELS_H
#define PUZZLES_HEX_LEVELS_H

#include "puzzles/hex/base_hex.h"

namespace QZCommon {

struct HexLevel {
  std::string scene;  // the cat's place in the picture
  std::string catAnimation, file;
  std::vector<Coordinate> presets = {};  // given away from the start, so they are neither movable, linked nor locked
};

inline const HexLevel hexLevels[] = {
    {"default", "Idle_01", "Finish1"},
    {"grassland", "Idle_02", "Finish33"},
    {"indoor", "Play_01", "Finish27_2", {{2, 5}, {3, 5}}},
    {"seaside", "Play_02", "Finish9_2", {{2, 3}, {3, 3}}},
    {"snow", "Play_03", "Finish2_1", {{2, 4}, {2, 5}, {3, 3}, {3, 4}, {4, 4}}},
};

}  // namespace QZCommon
#endif
