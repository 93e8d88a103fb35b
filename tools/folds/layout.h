// From the few words that describe a sheet to its lines, its areas and what they do to each other.
#ifndef FOLDS_LAYOUT_H
#define FOLDS_LAYOUT_H

#include "puzzles/fold/sheet.h"

namespace folds {

using engine::Vec;

// A side or a corner of the sheet
struct Flap {
  Vec outwards;     // each of x and y is -1, 0 or 1; y points up
  float depth = 0;  // in pixels: from the side, or along both sides from the corner
};

struct Layout {
  std::vector<Flap> trims, flaps;  // the flaps in the order that wins
};

Fold::FoldJsonData LayOut(const Layout&);  // all but the conditions of a win

}  // namespace folds
#endif
