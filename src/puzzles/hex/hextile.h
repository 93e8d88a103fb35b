// The contents of the cells: tiles with pieces of line, and the endpoints that the lines connect.
#ifndef PUZZLES_HEX_HEXTILE_H
#define PUZZLES_HEX_HEXTILE_H

#include <map>

#include "puzzles/hex/base_hex.h"
#include "puzzles/hex/config_data.h"

namespace QZCommon {

// The two edges that an unrotated piece of line connects, in a cell with a pointed top
std::pair<BaseHex::Direction, BaseHex::Direction> FillDirectionFromType(int type);

bool IsComplete(const LevelTileData&);
inline Coordinate CoordinateOf(const std::vector<int>& pair) { return {pair.at(0), pair.at(1)}; }

struct Hextile : BaseHex {
  struct Key {
    Coordinate cell;
    int angle = 0;
  };

  Coordinate origin;  // the tile's cell on the solved board, where the tile's angle is 0
  int angle = 0;
  int movableGroup = 0, linkedGroup = 0, lockedGroup = 0;
  std::vector<LevelTileData::Line> lines;
  std::map<int, Key> bindLocks;  // for each locked group that this tile opens: the cell and angle it needs
  bool inLocking = false;
  bool canOperate = true;  // false once the tile is fixed: by a hint, in a finished line or group, or on a solved board

  Hextile() = default;
  Hextile(const BaseHex& cell, const LevelTileData&);  // creates the tile as it is on the solved board

  bool Movable() const { return movableGroup > 0; }
  bool HasLinked() const { return linkedGroup > 0; }
  bool Fitted() const { return !inLocking && coordinate == origin && LinesAngleFitted(angle, 0); }
  // Whether the tile fits equally well at both angles. Half a turn makes no difference if it has one to three lines,
  // all of them straight.
  bool LinesAngleFitted(int a, int b) const;
  bool HasSameLines(const Hextile& other) const;  // whether some rotation makes the lines of both tiles equal
  bool HasBindLocked(int group) const { return bindLocks.contains(group); }
  bool CheckBindLockedFitted(int group) const;
  bool CanSwap(const Hextile& other) const { return canOperate && !inLocking && movableGroup == other.movableGroup; }
  void RotateBaseAngle(bool clockwise) { angle = (angle + (clockwise ? -60 : 60)) % 360; }

  using BaseHex::CanLink;
  bool CanLink(int group, Direction from, Direction to) const override;

 private:
  // The two edges that the line connects when the tile is rotated by `turn` degrees. Edges are given as angles, as in
  // RotationFromDirection.
  std::pair<int, int> EdgesOf(const LevelTileData::Line&, int turn) const;
};

struct HexEndpoint : BaseHex {
  int group = 0, lockedGroup = 0;
  engine::Vec originAngle;  // at z = 0 the endpoint faces the upper left
  bool inLocking = false;

  HexEndpoint(const BaseHex& cell, const LevelTileData::EndpointData&);

  using BaseHex::CanLink;
  bool CanLink(int group, Direction from, Direction to) const override;
};

}  // namespace QZCommon
#endif
