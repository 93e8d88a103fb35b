// The files of the hexagon puzzle: a solved board, and the colours of all boards.
#ifndef PUZZLES_HEX_CONFIG_DATA_H
#define PUZZLES_HEX_CONFIG_DATA_H

#include "engine/store/record.h"

namespace QZCommon {

// Angles are Euler angles; the third number is the rotation on the board. Groups count from 1, colours from 0. The
// Group of an endpoint is the colour of its line.
struct LevelTileData {
  enum { TileItem, EndpointItem };
  struct Line {
    int Index = 0, Color = 0;  // Index: 0 is straight, 1 a tight curve, 2 a wide one
    std::vector<int> Rotate;
    RECORD(Index, Rotate, Color)
  };
  // Makes this tile a key: the locked group opens when all its keys are in these cells, at these angles.
  struct BindLock {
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
  // Tiles of the same LinkedGroup turn together, those of the same MovableGroup can swap places, and those of a
  // LockedGroup can't be touched until it is unlocked.
  int LinkedGroup = 0, MovableGroup = 0, LockedGroup = 0;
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
  std::vector<std::string> TransposalColors, CombineColors, LockedColors;  // for movable, linked and locked groups
  std::vector<std::string> LineColors;                                     // "fill,outline"
  RECORD(TransposalColors, CombineColors, LineColors, LockedColors)
};

}  // namespace QZCommon
#endif
