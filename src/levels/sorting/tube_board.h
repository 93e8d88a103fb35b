// The rules of the tube sorts, as plain data without drawings or animations. Undo, the solver and tests use them, too.
#ifndef LEVELS_SORTING_TUBE_BOARD_H
#define LEVELS_SORTING_TUBE_BOARD_H

#include <algorithm>
#include <vector>

struct SortTube {
  int capacity = 0;        // number of slots, up to 4
  std::vector<int> kinds;  // colours or items, numbered from 1 to 9, from bottom to top

  SortTube() = default;
  explicit SortTube(const std::vector<int>& row) : capacity(row.size()) {  // `row`: from top to bottom, 0 if empty
    std::copy_if(row.rbegin(), row.rend(), std::back_inserter(kinds), [](int kind) { return kind != 0; });
  }

  int Free() const { return capacity - int(kinds.size()); }
  int Top() const { return kinds.empty() ? 0 : kinds.back(); }
  int TopBand() const {  // number of equal slots at the top
    auto other = [this](int kind) { return kind != Top(); };
    return std::find_if(kinds.rbegin(), kinds.rend(), other) - kinds.rbegin();
  }
  // Whether the tube holds four of one kind. An extra tube with fewer slots must be empty at the end.
  bool IsComplete() const { return TopBand() == 4; }
  bool IsFinished() const { return kinds.empty() || IsComplete(); }
};

struct SortBoard {
  std::vector<SortTube> tubes;
  int mostPerMove = 4;  // most slots in one move: 4 for water, which pours the whole top band or nothing; 1 for items
  bool isHadAddNewTube = false;

  explicit SortBoard(const std::vector<std::vector<int>>& rows = {}, int mostPerMove = 4)
      : tubes(rows.begin(), rows.end()), mostPerMove(mostPerMove) {}

  int Portion(int from) const { return std::min(tubes[from].TopBand(), mostPerMove); }
  bool CanMove(int from, int to) const {
    const SortTube& taker = tubes[to];
    return taker.Free() >= Portion(from) && (taker.kinds.empty() || taker.Top() == tubes[from].Top());
  }
  void Move(int from, int to) {
    SortTube &giver = tubes[from], &taker = tubes[to];
    int count = Portion(from);
    taker.kinds.insert(taker.kinds.end(), count, giver.Top());
    giver.kinds.resize(giver.kinds.size() - count);
  }

  // Whether the board is unfinished, but no useful move is left. Moving a tube's whole content into an empty tube is
  // useless if it is of a single kind.
  bool IsStuck() const {
    for (int from = 0; from < std::ssize(tubes); from++)
      for (int to = 0; to < std::ssize(tubes); to++) {
        const int size = int(tubes[from].kinds.size());
        const bool isOfOneKind = tubes[from].TopBand() == size, isWholeMove = Portion(from) == size;
        const bool changesNothing = tubes[to].kinds.empty() && isOfOneKind && isWholeMove;
        if (from != to && size > 0 && !tubes[from].IsComplete() && CanMove(from, to) && !changesNothing) return false;
      }
    return !IsFinished();
  }

  // Adds an extra tube of one slot, or gives the extra tube one slot more, up to four.
  void AddSection() {
    if (!isHadAddNewTube) tubes.emplace_back();
    isHadAddNewTube = true;
    tubes.back().capacity = std::min(tubes.back().capacity + 1, 4);
  }

  bool IsFinished() const { return std::ranges::all_of(tubes, &SortTube::IsFinished); }
};

#endif
