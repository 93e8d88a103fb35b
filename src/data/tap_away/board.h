// A board of the tap-away, as plain values: what stands in which cell. It has no edge. tools/tapaway makes them.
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
constexpr int spareMoves = 7;  // besides one for each piece

struct Cell {
  int x = 0, y = 0;  // from the upper left, as one reads
  Cell Next(E_TapeDirection) const;
  std::string Name() const;  // "a1" is the upper left one, "b1" is beside it
  auto operator<=>(const Cell&) const = default;
};

struct Piece {
  enum Kind : int { Arrow, Slide, Rotate } kind = Arrow;
  E_TapeDirection direction = E_TapeDirection::Up;  // of an arrow
  Cell home;                                        // where it began: by that it is known
  auto operator<=>(const Piece&) const = default;
};

struct Board {
  std::map<Cell, Piece> pieces;

  // "^>v<" are arrows, "O" is a slide and "@" a turning block. All else is empty.
  static Board FromRows(const std::vector<std::string>&);

  std::optional<Piece> At(Cell) const;
  bool Has(Cell, Piece::Kind) const;
  int Count(Piece::Kind) const;
  std::optional<Cell> FirstOnWay(Cell from, E_TapeDirection) const;
  bool CanLeave(Cell from, E_TapeDirection) const;  // over the edge, or down a slide
  bool CanAnyLeave() const;

  // The arrows beside it go a quarter round, clockwise. False: one would land on what stands firm, so all stay.
  bool Turn(Cell around);
};

}  // namespace TapAway
#endif
