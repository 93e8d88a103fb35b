// For whoever draws a board of hexagons: the piece of line that joins two edges, and its colour.
#ifndef STOCK_PUZZLES_HEX_LINES_H
#define STOCK_PUZZLES_HEX_LINES_H

#include "puzzles/hex/cell_looks.h"

namespace QZCommon {

Vec WrapAngle(Vec angles);  // only z: from 0 up to 360

// Of a cell with a pointed top. Nothing joins an edge to itself.
std::optional<LevelTileData::Line> LineFromDirection(BaseHex::Direction from, BaseHex::Direction to, int colorGroup);
Node GenerateLineFromDirection(Ref<BaseHextile>, BaseHex::Direction from, BaseHex::Direction to, int colorGroup,
                               const HexColors&);
void RefreshLineColor(Ref<BaseHextile> tile, auto indexOrName, int colorGroup, const HexColors& colors) {
  colors.RefreshLineColor(tile.Child("Content").Child(indexOrName), colorGroup);
}

}  // namespace QZCommon
#endif
