// Looks for a way to win a tube sort, and finds out how hard it is.
#ifndef TUBES_SOLVER_H
#define TUBES_SOLVER_H

#include <map>
#include <queue>
#include <random>

#include "levels/sorting/tube_board.h"

namespace tubes {

struct Move {
  int from, to;
};

// Moves that could help. What stands in no order, and a tube of a single kind that only moves house, is left out.
inline std::vector<Move> UsefulMoves(const SortBoard& board) {
  std::vector<Move> moves;
  int count = board.tubes.size();
  for (int from = 0; from < count; from++) {
    const SortTube& giver = board.tubes[from];
    if (giver.IsFinished()) continue;
    bool isPure = giver.TopBand() == int(giver.kinds.size());
    for (int to = 0; to < count; to++) {
      const SortTube& taker = board.tubes[to];
      if (to == from || !board.CanMove(from, to)) continue;
      if (taker.kinds.empty() && isPure && taker.capacity <= giver.capacity) continue;
      moves.push_back({from, to});
    }
  }
  return moves;
}

// Each move joins two bands at most, so the bands say how far it is. The way found is short, though not always the
// shortest. Nothing, if there is none.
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
  std::priority_queue<std::pair<int, int>> next;  // the most promising step last made
  std::map<std::vector<SortTube>, bool> seen;     // whatever the order of the tubes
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
      std::vector<SortTube> tubes = step.board.tubes;
      std::ranges::sort(tubes);
      if (!seen.emplace(std::move(tubes), true).second) continue;
      next.push({-step.length - 2 * bands(step.board), int(steps.size())});
      steps.push_back(std::move(step));
    }
  }
  return {};
}

// How many of a hundred players win who do whatever they can, without a thought.
inline int LuckyWins(const SortBoard& start, std::mt19937& chance) {
  int wins = 0;
  for (int player = 0; player < 100; player++) {
    SortBoard board = start;
    for (int i = 0; i < 100 && !board.IsFinished(); i++) {
      std::vector<Move> moves = UsefulMoves(board);
      if (moves.empty()) break;
      Move move = moves[chance() % moves.size()];
      board.Move(move.from, move.to);
    }
    wins += board.IsFinished();
  }
  return wins;
}

}  // namespace tubes
#endif
