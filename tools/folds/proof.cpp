#include "proof.h"

#include <map>
#include <stdexcept>

namespace folds {

namespace {

using namespace Fold;

// A losing order must spoil at least this fraction of the motif, or players might not see that it is wrong
constexpr float leastDamage = 0.04f;

void Demand(bool isSo, const char* otherwise) {
  if (!isSo) throw std::runtime_error(otherwise);
}

class Prover {
 public:
  Prover(const FoldJsonData& data, const std::vector<Vec>& motif) : sheet_(data), motif_(motif) {}

  std::vector<FoldData> Conditions() {
    TryAllOrders();
    Demand(damages_.begin()->second == 0, "the motif doesn't fit the folded sheet");
    std::vector<FoldData> conditions;
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      auto allows = [=](const auto& tried) { return tried.second > 0 || tried.first[area] == area; };
      if (std::ranges::all_of(damages_, allows)) conditions.push_back({area + 1, area + 1});
    }
    for (const auto& [order, damage] : damages_) {
      auto isMet = [&order = order](FoldData wanted) { return order[wanted.foldOrder - 1] == wanted.areaOrder - 1; };
      if (!std::ranges::all_of(conditions, isMet)) {
        Demand(damage >= leastDamage, "an order that loses looks nearly right");
        continue;
      }
      Demand(damage == 0, "an order that spoils the motif would win");
      DemandRoomForFingers(order);
    }
    return conditions;
  }

 private:
  // Checks that the player can tap each area when it is its turn. If a flap covers too much of the area, the tap would
  // hit that flap and unfold it.
  void DemandRoomForFingers(const std::vector<int>& order) {
    Sheet sheet = sheet_;
    for (int area : order) {
      Demand(!sheet.IsBelowFlaps(area), "a flap leaves too little of an area free for a finger");
      sheet.CutModel(area);
    }
  }

  // Tries all orders recursively. The first one is the winning order: that of the areas' numbers.
  void TryAllOrders() {
    if (sheet_.IsAllFolded()) return Look();
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      if (!sheet_.IsOpen(area)) continue;
      sheet_.CutModel(area);
      for (const Piece& piece : sheet_.AllPieces())
        for (const engine::draw::Vertex& corner : piece.shape)
          Demand(sheet_.Crease(area).LeftBy(corner.position) < 0.01f, "a fold leaves a piece behind in the air");
      TryAllOrders();
      sheet_.Unfold();
    }
  }

  // Measures how much of the motif is blank in the current order. The back of each area is printed with what it shows
  // in the winning order, which is tried first.
  void Look() {
    int spoilt = 0;
    for (size_t i = 0; i < motif_.size(); i++) {
      const Pieces& pieces = sheet_.AllPieces();
      const auto top = std::find_if(pieces.rbegin(), pieces.rend(),
                                    [&](const Piece& it) { return DepthIn(it.shape, motif_[i]) > 0; });
      const bool isPrintable = top != pieces.rend() && top->turns < 2;
      if (damages_.empty()) carriers_.push_back(isPrintable ? top->area : -1);
      spoilt += !isPrintable || top->area < carriers_[i];
    }
    damages_[sheet_.Folds()] = float(spoilt) / float(motif_.size());
  }

  Sheet sheet_;
  const std::vector<Vec>& motif_;
  // For each point of the motif, the area that shows it in the winning order; -1: the sheet's front
  std::vector<int> carriers_;
  std::map<std::vector<int>, float> damages_;  // for each order, the fraction of the motif that is blank
};

}  // namespace

std::vector<FoldData> Prove(const FoldJsonData& data, const std::vector<Vec>& motif) {
  return Prover(data, motif).Conditions();
}

}  // namespace folds
