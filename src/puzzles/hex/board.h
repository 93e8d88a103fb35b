// The rules of the hexagons, without a picture: tiles are turned and exchanged until their lines join the endpoints.
#ifndef PUZZLES_HEX_BOARD_H
#define PUZZLES_HEX_BOARD_H

#include <functional>

#include "puzzles/hex/base_hex.h"
#include "puzzles/hex/config_data.h"

namespace QZCommon {

// The two edges that a piece of line joins as it is drawn, and the piece that joins two edges.
std::pair<BaseHex::Direction, BaseHex::Direction> FillDirectionFromType(int type);
std::optional<LevelTileData::Line> LineFromDirection(BaseHex::Direction from, BaseHex::Direction to, int colorGroup,
                                                     bool isStandardHex = false);

struct Hextile : BaseHex {
  Coordinate origin;  // where it belongs, at the angle 0
  int angle = 0;
  int movableGroup = 0, linkedGroup = 0, lockedGroup = 0;
  std::vector<LevelTileData::Line> lines;
  std::vector<LevelTileData::BindLock> bindLocks;
  bool inLocking = false;
  bool canOperate = true;  // until it is given away, or the board is solved

  bool Movable() const { return movableGroup > 0; }
  bool HasLinked() const { return linkedGroup > 0; }
  bool Fitted() const { return !inLocking && coordinate == origin && LinesAngleFitted(angle, 0); }
  bool LinesAngleFitted(int a, int b) const;  // straight lines look the same after half a turn
  bool HasBindLocked(int group) const;
  bool CheckBindLockedFitted(int group) const;
  bool CanSwap(const Hextile& other) const { return canOperate && !inLocking && movableGroup == other.movableGroup; }
  void RotateBaseAngle(bool clockwise) { angle = (angle + (clockwise ? -60 : 60)) % 360; }

  using BaseHex::CanLink;
  bool CanLink(int group, Direction from, Direction to) const override;
};

struct HexEndpoint : BaseHex {
  int group = 0, lockedGroup = 0;
  engine::Vec originAngle;  // at 0 it faces the upper left
  bool inLocking = false;

  using BaseHex::CanLink;
  bool CanLink(int group, Direction from, Direction to) const override;
};

// A tile is known by its place in the list, which never changes.
struct Board {
  Grid grid;
  std::vector<Hextile> tiles;
  std::vector<HexEndpoint> endpoints;
  float middle = 0;  // between its leftmost and its rightmost cell

  explicit Board(const LevelConfigData& = {}, Grid = {});  // solved. A faulty record is logged and left out
  void RandomTiles();
  void OpenDefault(const std::vector<Coordinate>&);  // the tiles there are given away

  const BaseHex* GetItem(Coordinate) const;
  bool HasCorner() const;
  std::vector<int> TurningWith(int tile) const;  // itself, too
  void DoSwap(int first, int second);
  bool CheckHexUnlocked();  // opens the locks whose keys all fit. False: there were none

  // Solved is a board as its file has it, or any other on which every piece of line is part of a whole link.
  using Path = std::vector<const BaseHex*>;
  Path CheckLink(const HexEndpoint& start, bool printLog = false) const;  // empty: it reaches no other endpoint
  bool AreAllLinked() const;
  bool CheckGameCompleted() const;

  // Puts up to so many tiles right, for good. It brings each of them with the one that had to make room, or with
  // itself.
  struct Tip {
    int tile, displaced;
  };
  std::vector<Tip> Tips(int n);
  int TipSize() const;  // by chance, and larger on a large board

 private:
  using LinkCondition = std::function<bool(const Path&, const BaseHex& neighbor)>;
  void Add(const LevelTileData&);
  void LinkToNeighbors(std::vector<Path>& links, const LinkCondition&) const;
  Path TryToFindNeighbors(const BaseHex&) const;
  std::vector<int> TilesWith(const std::function<bool(const Hextile&)>&) const;
  std::vector<int> ChooseTips(int n) const;
};

}  // namespace QZCommon
#endif
