// A board as it stands in "TapAway_Level": its pieces, at the pixels of a canvas.
#ifndef DATA_TAP_AWAY_LEVEL_FILE_H
#define DATA_TAP_AWAY_LEVEL_FILE_H

#include "data/tap_away/board.h"
#include "engine/store/json.h"
#include "engine/values.h"

namespace TapAway {

struct Layout {
  Board board;
  engine::Vec corner;    // where the cell "a1" lies in the world
  float blockWidth = 0;  // less than usual if the board is too wide for that
};

std::optional<Layout> ReadLevel(const engine::Json&);  // nothing if it is broken, or has no arrow

// In the middle of the canvas. `answer` names the pieces whose taps clear it; the game has no use for that.
engine::Json WriteLevel(const Board&, const std::string& answer);

}  // namespace TapAway
#endif
