// Folds a sheet in every order that a player can, and looks at the picture each time.
#ifndef FOLDS_PROOF_H
#define FOLDS_PROOF_H

#include "puzzles/fold/sheet.h"

namespace folds {

// The conditions that exactly those orders meet which show the whole motif, given by points all over it. Throws if
// there are none such, if a wrong order looks nearly right, or if the sheet doesn't fold like paper.
std::vector<Fold::FoldData> Prove(const Fold::FoldJsonData&, const std::vector<engine::Vec>& motif);

}  // namespace folds
#endif
