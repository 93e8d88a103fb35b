/*
 * Searches breadth-first for the taps that clear a board. Each round allows one more rotation than
 * the last, and arrows that can leave go at once, so the first game without arrows has the fewest
 * rotations.
 */
#include "solve.h"

#include <cstdint>
#include <set>
#include <utility>

namespace TapAway {

namespace {

struct Game {
  Board board;
  std::vector<Cell> taps;

  // Removes all arrows that can leave. That is never a mistake, since it only makes room.
  void SendOffAllThatCan() {
    for (size_t before = SIZE_MAX; taps.size() != before;) {
      before = taps.size();
      // Loops over a copy, as erasing from the map itself would invalidate the iterator.
      for (const auto& [cell, piece] : std::map(board.pieces))
        if (piece.kind == Piece::Arrow && board.CanLeave(cell, piece.direction))
          board.pieces.erase(cell), taps.push_back(piece.home);
    }
  }
};

}  // namespace

std::optional<std::vector<Cell>> Solve(const Board& board, int mostTurns) {
  std::vector<Game> games{{board}};
  std::set<std::map<Cell, Piece>> seen;
  for (int turns = 0; turns <= mostTurns; turns++)
    for (Game& game : std::exchange(games, {})) {
      game.SendOffAllThatCan();
      if (game.board.Count(Piece::Arrow) == 0) return game.taps;
      // An earlier game reached the same pieces with no more rotations, so this one is dropped.
      if (!seen.insert(game.board.pieces).second) continue;
      for (const auto& [cell, piece] : game.board.pieces) {
        if (piece.kind != Piece::Rotate) continue;
        Game& next = games.emplace_back(game);
        next.board.Turn(cell);
        next.taps.push_back(cell);
      }
    }
  return {};
}

}  // namespace TapAway
