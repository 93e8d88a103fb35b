// Calculates a sheet's fold lines and areas from a short description.
#ifndef FOLDS_LAYOUT_H
#define FOLDS_LAYOUT_H

#include "puzzles/fold/sheet.h"

namespace folds {

using engine::Vec;

// A side or a corner of the sheet that is folded over or trimmed off
struct Flap {
  Vec outwards;     // direction from the middle of the sheet: x and y are -1, 0 or 1, y points up
  float depth = 0;  // in pixels; at a corner, measured along both sides
};

struct Layout {
  std::vector<Flap> trims, flaps;  // the flaps in the order that wins
};

Fold::FoldJsonData LayOut(const Layout&);  // leaves out the win conditions, which Prove finds

}  // namespace folds
#endif
