// Folds a sheet in every order that the player can choose, to find the orders that win.
#ifndef FOLDS_PROOF_H
#define FOLDS_PROOF_H

#include "puzzles/fold/sheet.h"

namespace folds {

// Returns conditions that are met by exactly those folding orders that show the whole motif. `motif` contains points
// spread over all of it. Throws if there are no such conditions, if a losing order looks nearly right, or if the sheet
// can't be folded like paper.
std::vector<Fold::FoldData> Prove(const Fold::FoldJsonData&, const std::vector<engine::Vec>& motif);

}  // namespace folds
#endif
