// The rules of the tube sorts: no picture, no time. Undo, solver and tests use them as they are.
#ifndef LEVELS_SORTING_TUBE_BOARD_H
#define LEVELS_SORTING_TUBE_BOARD_H

#include <algorithm>
#include <vector>

struct SortTube {
  int capacity = 0;        // in slots, up to 4
  std::vector<int> kinds;  // colours or items, 1 to 9, from the bottom up

  SortTube() = default;
  explicit SortTube(const std::vector<int>& row) : capacity(row.size()) {  // from the top down, 0 is an empty slot
    std::copy_if(row.rbegin(), row.rend(), std::back_inserter(kinds), [](int kind) { return kind != 0; });
  }

  int Free() const { return capacity - int(kinds.size()); }
  int Top() const { return kinds.empty() ? 0 : kinds.back(); }
  int TopBand() const {  // how many slots of that kind lie on top
    auto other = [this](int kind) { return kind != Top(); };
    return std::find_if(kinds.rbegin(), kinds.rend(), other) - kinds.rbegin();
  }
  bool IsComplete() const { return TopBand() == 4; }  // of a single kind. Smaller tubes only help: they must end empty
  bool IsFinished() const { return kinds.empty() || IsComplete(); }
};

struct SortBoard {
  std::vector<SortTube> tubes;
  int mostPerMove = 4;  // Water pours its whole top band or nothing. Items go one at a time.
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

  // Nothing can be moved any more but what would lie as it does now.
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

  // The extra tube has one slot at first, and one more each time, up to four.
  void AddSection() {
    if (!isHadAddNewTube) tubes.emplace_back();
    isHadAddNewTube = true;
    tubes.back().capacity = std::min(tubes.back().capacity + 1, 4);
  }

  bool IsFinished() const { return std::ranges::all_of(tubes, &SortTube::IsFinished); }
};

#endif
