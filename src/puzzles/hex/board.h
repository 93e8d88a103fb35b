// The rules of the hexagon puzzle, without graphics: tiles are turned and swapped until their lines connect the
// endpoints.
#ifndef PUZZLES_HEX_BOARD_H
#define PUZZLES_HEX_BOARD_H

#include "puzzles/hex/hextile.h"

namespace QZCommon {

// Tiles are identified by their index in `tiles`, which never changes.
struct Board {
  Grid grid;
  std::vector<Hextile> tiles;
  std::vector<HexEndpoint> endpoints;
  float middle = 0;  // x halfway between the leftmost and the rightmost cell

  // Creates the solved board; faulty records are logged and skipped.
  explicit Board(const LevelConfigData& = {}, Grid = {});
  void RandomTiles();
  void OpenDefault(const std::vector<Coordinate>&);  // turns the tiles in these cells upright, and fixes them

  const BaseHex* GetItem(Coordinate) const;
  bool HasCorner() const;
  std::vector<int> TurningWith(int tile) const;  // the tiles that turn together with this one, including itself
  // Fixes complete lines and linked groups that are right, so that they can't be undone; returns their tiles.
  std::vector<int> Settle();
  void DoSwap(int first, int second);
  std::optional<std::pair<int, int>> ExchangeToMake() const;  // a useful swap: the first tile moves to where it fits
  bool CheckHexUnlocked();  // opens the locks whose keys all fit; returns whether there were any

  // A board is solved if all tiles are in their places and upright, or if all pieces of line belong to connections
  // between endpoints.
  bool CheckGameCompleted() const;
  bool AreAllLinked() const;
  using Path = std::vector<const BaseHex*>;
  // The cells from `start` to another endpoint; empty if they aren't connected.
  Path CheckLink(const HexEndpoint& start, bool printLog = false) const;

  struct Tip {
    int tile, displaced;  // the tile that was moved, and the one that was in its place before; may be the same tile
  };
  // Moves about `n` tiles to their places, turns them upright and fixes them. Returns what it has moved.
  std::vector<Tip> Tips(int n);
  int TipSize() const;  // a random number of tiles for a hint, 1 to 3; larger boards get larger hints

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
