// What lies in the cells of the hexagons: tiles that carry pieces of line, and the endpoints that the lines join.
#ifndef PUZZLES_HEX_HEXTILE_H
#define PUZZLES_HEX_HEXTILE_H

#include <map>

#include "puzzles/hex/base_hex.h"
#include "puzzles/hex/config_data.h"

namespace QZCommon {

// The two edges that a piece of line joins as it is drawn: those of a cell with a pointed top
std::pair<BaseHex::Direction, BaseHex::Direction> FillDirectionFromType(int type);

bool IsComplete(const LevelTileData&);
inline Coordinate CoordinateOf(const std::vector<int>& pair) { return {pair.at(0), pair.at(1)}; }

struct Hextile : BaseHex {
  struct Key {
    Coordinate cell;
    int angle = 0;
  };

  Coordinate origin;  // where it belongs, at the angle 0
  int angle = 0;
  int movableGroup = 0, linkedGroup = 0, lockedGroup = 0;
  std::vector<LevelTileData::Line> lines;
  std::map<int, Key> bindLocks;  // how it must lie before those groups are unlocked
  bool inLocking = false;
  bool canOperate = true;  // until it is given away, or the board is solved

  Hextile() = default;
  Hextile(const BaseHex& cell, const LevelTileData&);  // in its place

  bool Movable() const { return movableGroup > 0; }
  bool HasLinked() const { return linkedGroup > 0; }
  bool Fitted() const { return !inLocking && coordinate == origin && LinesAngleFitted(angle, 0); }
  bool LinesAngleFitted(int a, int b) const;      // straight lines look the same after half a turn
  bool HasSameLines(const Hextile& other) const;  // once one of them is turned
  bool HasBindLocked(int group) const { return bindLocks.contains(group); }
  bool CheckBindLockedFitted(int group) const;
  bool CanSwap(const Hextile& other) const { return canOperate && !inLocking && movableGroup == other.movableGroup; }
  void RotateBaseAngle(bool clockwise) { angle = (angle + (clockwise ? -60 : 60)) % 360; }

  using BaseHex::CanLink;
  bool CanLink(int group, Direction from, Direction to) const override;

 private:
  std::pair<int, int> EdgesOf(const LevelTileData::Line&, int turn) const;  // that it joins then, by their rotations
};

struct HexEndpoint : BaseHex {
  int group = 0, lockedGroup = 0;
  engine::Vec originAngle;  // at 0 it faces the upper left
  bool inLocking = false;

  HexEndpoint(const BaseHex& cell, const LevelTileData::EndpointData&);

  using BaseHex::CanLink;
  bool CanLink(int group, Direction from, Direction to) const override;
};

}  // namespace QZCommon
#endif
