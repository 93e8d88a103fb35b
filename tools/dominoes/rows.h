// From lines on a table to the dominoes that stand along them. Points are seen from above, in tenths of a unit.
#ifndef DOMINOES_ROWS_H
#define DOMINOES_ROWS_H

#include "puzzles/domino/item_data.h"

namespace dominoes {

using engine::Color;
using engine::Vec;

struct Row {
  std::vector<Vec> corners;    // it falls from the first to the last
  std::vector<Color> colours;  // which blend along it
  bool isMirrored = false;     // it has a twin on the other side
};

struct Table {
  std::vector<Row> rows;
  float step = 2.5f;  // from one domino to the next
};

// Corners are rounded. Where an earlier row stands, a later one leaves a gap: so a branch begins beside its trunk.
std::vector<Domino::ItemData> SetUp(const Table&);

}  // namespace dominoes
#endif
