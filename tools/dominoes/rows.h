// Places dominoes along lines on a table. Points are on the table's surface, in tenths of a world unit.
#ifndef DOMINOES_ROWS_H
#define DOMINOES_ROWS_H

#include "puzzles/domino/item_data.h"

namespace dominoes {

using engine::Color;
using engine::Vec;

struct Row {
  std::vector<Vec> corners;    // the dominoes fall from the first corner to the last
  std::vector<Color> colours;  // blended along the row
  bool isMirrored = false;     // adds a mirrored copy on the other side of the table
};

struct Table {
  std::vector<Row> rows;
  float step = 2.5f;  // distance between dominoes
};

// Corners are rounded. Dominoes that would overlap an earlier row are left out, so a branch may begin on its trunk.
std::vector<Domino::ItemData> SetUp(const Table&);

}  // namespace dominoes
#endif
