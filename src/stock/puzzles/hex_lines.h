// For authors of hex boards: creates the line piece that connects two edges of a tile.
#ifndef STOCK_PUZZLES_HEX_LINES_H
#define STOCK_PUZZLES_HEX_LINES_H

#include "puzzles/hex/cell_looks.h"

namespace QZCommon {

Vec WrapAngle(Vec angles);  // wraps z to the range from 0 to 360

// Returns the line between two edges of a tile with a pointed top, or nothing if both edges are the same.
std::optional<LevelTileData::Line> LineFromDirection(BaseHex::Direction from, BaseHex::Direction to, int colorGroup);
Node GenerateLineFromDirection(Ref<BaseHextile>, BaseHex::Direction from, BaseHex::Direction to, int colorGroup,
                               const HexColors&);
void RefreshLineColor(Ref<BaseHextile> tile, auto indexOrName, int colorGroup, const HexColors& colors) {
  colors.RefreshLineColor(tile.Child("Content").Child(indexOrName), colorGroup);
}

}  // namespace QZCommon
#endif
