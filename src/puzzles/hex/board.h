// The rules of the hexagons, without a picture: tiles are turned and exchanged until their lines join the endpoints.
#ifndef PUZZLES_HEX_BOARD_H
#define PUZZLES_HEX_BOARD_H

#include "puzzles/hex/hextile.h"

namespace QZCommon {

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
  std::vector<int> Settle();  // whole threads and linked groups that lie right can't be undone any more: these tiles
  void DoSwap(int first, int second);
  std::optional<std::pair<int, int>> ExchangeToMake() const;  // it brings the first one to where it suits
  bool CheckHexUnlocked();  // opens the locks whose keys all fit. False: there were none

  // Solved is a board as its file has it, or any other on which every piece of line is part of a whole link.
  bool CheckGameCompleted() const;
  bool AreAllLinked() const;
  using Path = std::vector<const BaseHex*>;
  Path CheckLink(const HexEndpoint& start, bool printLog = false) const;  // empty: it reaches no other endpoint

  // Puts up to so many tiles right, for good. It brings each of them with the one that had to make room, or with
  // itself.
  struct Tip {
    int tile, displaced;
  };
  std::vector<Tip> Tips(int n);
  int TipSize() const;  // by chance, and larger on a large board

 private:
  bool Lay(const LevelTileData&);
  bool SuitsPlace(const Hextile&, Coordinate) const;
  void Unlock(int group);
  void LinkToNeighbors(std::vector<Path>& links, int group) const;
  Path TryToFindNeighbors(const BaseHex&) const;
  std::vector<int> ChooseTips(int n) const;
};

}  // namespace QZCommon
#endif
