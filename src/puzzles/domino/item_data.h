// One domino of a level file, which is a list of these records. tools/dominoes writes the files.
#ifndef PUZZLES_DOMINO_ITEM_DATA_H
#define PUZZLES_DOMINO_ITEM_DATA_H

#include "engine/store/record.h"

namespace Domino {

struct ItemData {
  engine::Vec ItemPos, EulerAngle;  // the position is that of the domino's base
  engine::Color ItemColor, FallBeginColor, FallEndColor;
  RECORD(ItemPos, EulerAngle, ItemColor, FallBeginColor, FallEndColor)
};

}  // namespace Domino
#endif
