// The five levels of the hexagon puzzle. Each has a drawing of its own; the boards are in HexPuzzle.data.
#ifndef PUZZLES_HEX_LEVELS_H
#define PUZZLES_HEX_LEVELS_H

#include "puzzles/hex/base_hex.h"

namespace QZCommon {

struct HexLevel {
  std::string scene;  // name of the cat's parent node in the level's drawing
  std::string catAnimation, file;
  // Cells whose tiles are fixed from the start; these tiles are neither movable, linked nor locked.
  std::vector<Coordinate> presets = {};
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
