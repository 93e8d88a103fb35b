/*
 * Parses a tap-away board from rows of text and works out which pieces can move. Pieces live in a
 * sparse map in which an empty cell has no entry; FromRows fills the map, Turn rearranges it in
 * place, and the other methods only read it. At and Has are the lookups beneath the rules, and
 * FirstOnWay finds the obstacle on which CanLeave decides.
 */
#include "data/tap_away/board.h"

#include <algorithm>

namespace TapAway {

Cell Cell::Next(E_TapeDirection way) const {
  using enum E_TapeDirection;
  return {x + (way == Right) - (way == Left), y + (way == Down) - (way == Up)};
}

std::string Cell::Name() const { return char('a' + x % 26) + std::to_string(y + 1); }

Board Board::FromRows(const std::vector<std::string>& rows) {
  Board board;
  for (Cell cell; cell.y < std::ssize(rows); cell.y++)
    for (cell.x = 0; cell.x < std::ssize(rows[cell.y]); cell.x++) {
      const char sign = rows[cell.y][cell.x];
      // The characters stand in the same order as `clockwise`, so the position of a sign is also
      // the index of its direction: 'v' is at 2, which is Down.
      if (size_t way = std::string_view("^>v<").find(sign); way != std::string_view::npos)
        board.pieces[cell] = {Piece::Arrow, clockwise[way], cell};
      else if (sign == 'O' || sign == '@')
        board.pieces[cell] = {.kind = sign == 'O' ? Piece::Slide : Piece::Rotate, .home = cell};
    }
  return board;
}

std::optional<Piece> Board::At(Cell cell) const {
  auto found = pieces.find(cell);
  return found == pieces.end() ? std::nullopt : std::optional(found->second);
}

bool Board::Has(Cell cell, Piece::Kind kind) const {
  const std::optional<Piece> piece = At(cell);
  return piece && piece->kind == kind;
}

int Board::Count(Piece::Kind kind) const {
  return int(std::ranges::count(pieces, kind, [](const auto& entry) { return entry.second.kind; }));
}

std::optional<Cell> Board::FirstOnWay(Cell from, E_TapeDirection way) const {
  const Cell step = Cell().Next(way);
  // Counts the cells from `from` in the direction `way`. Going left from x = 5, a piece at x = 2
  // is 3 ahead; pieces behind give a negative number.
  auto ahead = [&](Cell cell) { return (cell.x - from.x) * step.x + (cell.y - from.y) * step.y; };
  std::optional<Cell> first;
  for (const auto& [cell, piece] : pieces)
    if ((cell.x == from.x || cell.y == from.y) && ahead(cell) > 0 && (!first || ahead(cell) < ahead(*first)))
      first = cell;
  return first;
}

bool Board::CanLeave(Cell from, E_TapeDirection way) const {
  const std::optional<Cell> first = FirstOnWay(from, way);
  return !first || Has(*first, Piece::Slide);
}

bool Board::CanAnyLeave() const {
  return std::ranges::any_of(pieces, [this](const auto& there) {
    const auto& [cell, piece] = there;
    return piece.kind == Piece::Arrow && CanLeave(cell, piece.direction);
  });
}

bool Board::Turn(Cell around) {
  std::map<Cell, Piece> carried;
  for (int side = 0; side < 4; side++) {
    const Cell from = around.Next(clockwise[side]), to = around.Next(clockwise[(side + 1) % 4]);
    if (!Has(from, Piece::Arrow)) continue;
    if (At(to) && !Has(to, Piece::Arrow)) return false;
    carried[to] = pieces[from];
  }
  // All old places must be empty before the merge, because merge keeps an existing entry and would
  // drop the arrow carried there.
  for (E_TapeDirection side : clockwise)
    if (Has(around.Next(side), Piece::Arrow)) pieces.erase(around.Next(side));
  pieces.merge(carried);
  return true;
}

}  // namespace TapAway
