// Finds ways to win and to lose a water-sort board, and estimates how hard it is.
#ifndef TUBES_SOLVER_H
#define TUBES_SOLVER_H

#include <map>
#include <optional>
#include <queue>
#include <random>
#include <set>
#include <string>
#include <utility>

#include "levels/sorting/tube_board.h"

namespace tubes {

struct Move {
  int from, to;
};

inline std::vector<Move> AllMoves(const SortBoard& board) {
  std::vector<Move> moves;
  int count = board.tubes.size();
  for (int from = 0; from < count; from++)
    for (int to = 0; to < count; to++)
      if (to != from && !board.tubes[from].kinds.empty() && board.CanMove(from, to)) moves.push_back({from, to});
  return moves;
}

// Moves that can help. Leaves out moves from a finished tube, and from a tube of a single kind into an empty one that
// isn't larger.
inline std::vector<Move> UsefulMoves(const SortBoard& board) {
  std::vector<Move> moves = AllMoves(board);
  std::erase_if(moves, [&](Move move) {
    const SortTube &giver = board.tubes[move.from], &taker = board.tubes[move.to];
    bool isPure = giver.TopBand() == int(giver.kinds.size());
    return giver.IsFinished() || (taker.kinds.empty() && isPure && taker.capacity <= giver.capacity);
  });
  return moves;
}

// A key for the board, which doesn't depend on the order of its tubes
inline std::vector<int> PositionOf(const SortBoard& board) {
  std::vector<int> position;
  for (const SortTube& tube : board.tubes) {
    int digits = tube.capacity;
    for (int kind : tube.kinds) digits = 10 * digits + kind;
    position.push_back(digits);
  }
  std::ranges::sort(position);
  return position;
}

// Returns a short solution, though not always the shortest; empty if there is none. Prefers boards with few bands of
// equal items: each move joins two bands at most, so their number tells how far a board is from the end.
inline std::vector<Move> Solve(const SortBoard& start) {
  struct Step {
    SortBoard board;
    int before, length;
    Move move;
  };
  auto bands = [](const SortBoard& board) {
    int count = 0;
    for (const SortTube& tube : board.tubes)
      for (size_t i = 0; i < tube.kinds.size(); i++) count += i == 0 || tube.kinds[i] != tube.kinds[i - 1];
    return count;
  };
  std::vector<Step> steps{{start, -1, 0, {}}};
  // The most promising step first; among equally promising ones, the latest
  std::priority_queue<std::pair<int, int>> next;
  std::set<std::vector<int>> seen;
  next.push({0, 0});
  while (!next.empty()) {
    int at = next.top().second;
    next.pop();
    if (steps[at].board.IsFinished()) {
      std::vector<Move> way;
      for (; steps[at].before >= 0; at = steps[at].before) way.insert(way.begin(), steps[at].move);
      return way;
    }
    for (Move move : UsefulMoves(steps[at].board)) {
      Step step{steps[at].board, at, steps[at].length + 1, move};
      step.board.Move(move.from, move.to);
      if (!seen.insert(PositionOf(step.board)).second) continue;
      next.push({-step.length - 2 * bands(step.board), int(steps.size())});
      steps.push_back(std::move(step));
    }
  }
  return {};
}

// The shortest way to a position that can't be won; empty if there is none. Visits every position that can be reached,
// also by bad moves, so use it for small boards only.
inline std::optional<std::vector<Move>> WayToLose(const SortBoard& start) {
  struct Position {
    SortBoard board;
    std::vector<Move> way;
    std::vector<size_t> before;  // indices of the positions one move before this one
    bool canBeWon = false;
  };
  std::vector<Position> positions{{start}};
  std::map<std::vector<int>, size_t> places{{PositionOf(start), 0}};
  std::vector<size_t> winning;
  for (size_t at = 0; at < positions.size(); at++) {
    if (positions[at].board.IsFinished()) winning.push_back(at);
    for (Move move : AllMoves(positions[at].board)) {
      SortBoard board = positions[at].board;
      board.Move(move.from, move.to);
      auto [place, isNew] = places.emplace(PositionOf(board), positions.size());
      if (isNew) {
        positions.push_back({std::move(board), positions[at].way});
        positions.back().way.push_back(move);
      }
      positions[place->second].before.push_back(at);
    }
  }

  while (!winning.empty()) {  // marks the winnable positions, backwards from the finished boards
    Position& position = positions[winning.back()];
    winning.pop_back();
    if (!std::exchange(position.canBeWon, true))
      winning.insert(winning.end(), position.before.begin(), position.before.end());
  }
  auto lost = std::ranges::find(positions, false, &Position::canBeWon);
  return lost == positions.end() ? std::nullopt : std::optional(lost->way);
}

// The moves as lines of a play script
inline std::string Taps(const std::vector<Move>& way) {
  std::string lines;
  for (Move move : way) lines += "tap Board/" + std::to_string(move.from) + " Board/" + std::to_string(move.to) + "\n";
  return lines;
}

// How many of a hundred players win who choose among the useful moves at random.
inline int LuckyWins(const SortBoard& start, std::mt19937& random) {
  int wins = 0;
  for (int player = 0; player < 100; player++) {
    SortBoard board = start;
    for (int i = 0; i < 100 && !board.IsFinished(); i++) {
      std::vector<Move> moves = UsefulMoves(board);
      if (moves.empty()) break;
      Move move = moves[random() % moves.size()];
      board.Move(move.from, move.to);
    }
    wins += board.IsFinished();
  }
  return wins;
}

}  // namespace tubes
#endif
