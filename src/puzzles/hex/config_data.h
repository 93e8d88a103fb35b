// What the files of the hexagons hold: a board as it is when it is solved, and the colours of all boards.
#ifndef PUZZLES_HEX_CONFIG_DATA_H
#define PUZZLES_HEX_CONFIG_DATA_H

#include "engine/store/record.h"

namespace QZCommon {

// Angles are three numbers, of which the last one turns within the board. Groups count from 1, colours from 0.
struct LevelTileData {
  enum { TileItem, EndpointItem };
  struct Line {
    int Index = 0, Color = 0;  // 0 is straight, 1 a tight curve, 2 a wide one
    std::vector<int> Rotate;
    RECORD(Index, Rotate, Color)
  };
  struct BindLock {  // that lock opens when the tile lies so, and all its other keys, too
    int Group = 0;
    std::vector<int> Angle, Coordinate;
    RECORD(Group, Angle, Coordinate)
  };
  struct EndpointData {
    int Group = 0, LockedGroup = 0;
    std::vector<int> Angle;
    RECORD(Group, LockedGroup, Angle)
  };

  std::vector<int> Coordinate;
  int ItemType = TileItem;
  int LinkedGroup = 0, MovableGroup = 0, LockedGroup = 0;  // turn together; change places; can't be touched at first
  std::optional<std::vector<Line>> Lines;
  std::optional<std::vector<BindLock>> BindLocks;
  std::optional<EndpointData> Endpoint;
  RECORD(Coordinate, ItemType, LinkedGroup, MovableGroup, LockedGroup, Lines, BindLocks, Endpoint)
};

struct LevelConfigData {
  std::string Id;
  std::vector<LevelTileData> Tiles;
  RECORD(Id, Tiles)
};

struct ColorConfigData {
  std::vector<std::string> TransposalColors, CombineColors, LockedColors;  // of movable, linked and locked groups
  std::vector<std::string> LineColors;                                     // "fill,outline"
  RECORD(TransposalColors, CombineColors, LineColors, LockedColors)
};

}  // namespace QZCommon
#endif
