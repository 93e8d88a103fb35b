#include "fill.h"

#include <algorithm>
#include <set>

namespace TapAway {

namespace {

class Filler {
 public:
  Filler(const Board& shape, Recipe recipe, std::mt19937& random) : made_(shape), recipe_(recipe), random_(random) {}

  std::optional<Board> Fill() {
    for (int i = 0; i < recipe_.turners + recipe_.slides; i++)
      if (!Put(i < recipe_.turners ? Piece::Rotate : Piece::Slide)) return {};
    left_ = made_;
    while (left_.Count(Piece::Arrow) > 0)
      if (!TakeOne()) return {};
    return made_;
  }

 private:
  struct Way {
    Cell from;
    E_TapeDirection direction;
  };

  // Replaces an arrow by a turning block, which needs arrows on all four sides, or by a slide, which needs three. Keeps
  // these blocks apart.
  bool Put(Piece::Kind kind) {
    std::vector<Cell> places;
    for (const auto& [cell, piece] : made_.pieces) {
      auto isNear = [&](Cell other) { return std::abs(other.x - cell.x) + std::abs(other.y - cell.y) < 3; };
      auto isArrow = [&](E_TapeDirection side) { return made_.Has(cell.Next(side), Piece::Arrow); };
      if (std::ranges::count_if(clockwise, isArrow) >= (kind == Piece::Rotate ? 4 : 3) &&
          std::ranges::none_of(firm_, isNear))
        places.push_back(cell);
    }
    if (places.empty()) return false;
    const Cell place = firm_.emplace_back(places[random_() % places.size()]);
    made_.pieces[place].kind = kind;
    return true;
  }

  bool TakeOne() {
    std::vector<Way> lots;  // contains each possible move as often as its weight says
    for (const auto& [cell, piece] : left_.pieces)
      for (E_TapeDirection direction : clockwise)
        if (piece.kind == Piece::Arrow && left_.CanLeave(cell, direction))
          lots.insert(lots.end(), Liking({cell, direction}), {cell, direction});
    if (lots.empty()) return false;
    last_ = lots[random_() % lots.size()];
    made_.pieces[left_.pieces[last_.from].home].direction = last_.direction;
    left_.pieces.erase(last_.from);
    TurnIfNewlyOpen();
    return true;
  }

  int Liking(Way way) const {
    const Cell home = left_.At(way.from)->home;
    const std::optional<Cell> inWayAtFirst = made_.FirstOnWay(home, way.direction);
    if (!inWayAtFirst) return 1;
    const Piece first = *made_.At(*inWayAtFirst);
    // A high weight, as this arrow is only free because the turning block has turned
    if (first.kind == Piece::Rotate) return 200;
    if (const auto slide = left_.FirstOnWay(way.from, way.direction)) {
      const bool isOnlyWay = recipe_.needsSlides && left_.FirstOnWay(*slide, way.direction);
      return isOnlyWay ? 100 : 16;
    }
    if (first.direction == way.direction) return 11 - recipe_.knots;
    return 1 + recipe_.knots * (*inWayAtFirst == last_.from ? 8 : 1);
  }

  // Turns each turning block once, when the first of its neighbours has left.
  void TurnIfNewlyOpen() {
    for (E_TapeDirection side : clockwise)
      if (const Cell cell = last_.from.Next(side); left_.Has(cell, Piece::Rotate) && turned_.insert(cell).second)
        left_.Turn(cell);
  }

  Board made_, left_;
  Recipe recipe_;
  std::mt19937& random_;
  std::vector<Cell> firm_;
  std::set<Cell> turned_;
  Way last_{{-1, -1}, {}};
};

}  // namespace

std::optional<Board> Fill(const Board& shape, Recipe recipe, std::mt19937& random) {
  return Filler(shape, recipe, random).Fill();
}

}  // namespace TapAway
