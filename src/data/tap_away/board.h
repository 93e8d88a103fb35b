// The rules of a tap-away board, without graphics: which piece is in which cell, and what it can do. The board has no
// border. tools/tapaway uses this file to generate boards.
#ifndef DATA_TAP_AWAY_BOARD_H
#define DATA_TAP_AWAY_BOARD_H

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace TapAway {

enum class E_TapeDirection { Up, Down, Left, Right };
constexpr E_TapeDirection clockwise[] = {E_TapeDirection::Up, E_TapeDirection::Right, E_TapeDirection::Down,
                                         E_TapeDirection::Left};
constexpr int spareMoves = 7;  // the player has this many more moves than the board has pieces

struct Cell {
  int x = 0, y = 0;  // counted from the upper left; y points down
  Cell Next(E_TapeDirection) const;
  std::string Name() const;  // "a1" is the upper left cell, "b1" the one to its right
  auto operator<=>(const Cell&) const = default;
};

struct Piece {
  enum Kind : int { Arrow, Slide, Rotate } kind = Arrow;
  E_TapeDirection direction = E_TapeDirection::Up;  // for arrows only
  Cell home;                                        // start cell, which also identifies the piece
  auto operator<=>(const Piece&) const = default;
};

struct Board {
  std::map<Cell, Piece> pieces;

  // "^>v<" are arrows, "O" is a slide, "@" a turning block. Other characters are empty cells.
  static Board FromRows(const std::vector<std::string>&);

  std::optional<Piece> At(Cell) const;
  bool Has(Cell, Piece::Kind) const;
  int Count(Piece::Kind) const;
  std::optional<Cell> FirstOnWay(Cell from, E_TapeDirection) const;
  bool CanLeave(Cell from, E_TapeDirection) const;  // whether the path is free, or the first piece on it is a slide
  bool CanAnyLeave() const;

  // Moves the arrows beside a turning block a quarter turn clockwise around it. Returns false, and moves nothing, if
  // one would land on a slide or a turning block.
  bool Turn(Cell around);
};

}  // namespace TapAway
#endif
