// Reads and writes a board of the file "TapAway_Level", which lists the pieces with their positions on a canvas, in
// pixels.
#ifndef DATA_TAP_AWAY_LEVEL_FILE_H
#define DATA_TAP_AWAY_LEVEL_FILE_H

#include "data/tap_away/board.h"
#include "engine/store/json.h"
#include "engine/values.h"

namespace TapAway {

struct Layout {
  Board board;
  engine::Vec corner;    // world position of the cell "a1"
  float blockWidth = 0;  // world units; smaller than usual if the board is too wide for the screen
};

std::optional<Layout> ReadLevel(const engine::Json&);  // empty if the JSON is invalid or has no arrow

// Centres the board on the canvas. `answer` lists the taps that clear the board; the game ignores it.
engine::Json WriteLevel(const Board&, const std::string& answer);

}  // namespace TapAway
#endif
