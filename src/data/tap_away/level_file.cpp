/*
 * Converts between a board and the JSON of a level, where numbered entries hold a tag and a
 * position in canvas pixels. ReadLevel derives the pitch of the grid from the positions, snaps
 * each piece to a cell and then computes the block size and corner in world units. WriteLevel goes
 * the other way with a fixed pitch. Canvas y grows upwards but cell y downwards, so both flip it.
 */
#include "data/tap_away/level_file.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace TapAway {

using engine::Json;

namespace {

constexpr int posX_Center = 320, posY_Center = 546;                 // the world's origin, in canvas pixels
constexpr int usualPitch = 80, leastPitch = 8, farthest = 100'000;  // canvas pixels
constexpr float widestBlock = 0.686f, halfWidth = 2;

// Tags 1 to 4 are arrows: up, right, down, left.
constexpr int slideTag = 5, rotateTag = 6;

int TagOf(const Piece& piece) {
  if (piece.kind != Piece::Arrow) return piece.kind == Piece::Slide ? slideTag : rotateTag;
  return int(std::ranges::find(clockwise, piece.direction) - clockwise) + 1;
}

Piece PieceOf(int tag, Cell cell) {
  // Reverses TagOf. The tag must be from 1 to 6, which ReadLevel checks first; a 0 would read
  // before the start of `clockwise`.
  if (tag < slideTag) return {Piece::Arrow, clockwise[tag - 1], cell};
  return {.kind = tag == slideTag ? Piece::Slide : Piece::Rotate, .home = cell};
}

// Accepts a null object, so a missing position entry simply gives no number. The limit keeps later
// differences and the doubled start value in PitchOf within an int.
std::optional<int> NumberIn(const Json* object, std::string_view name) {
  const Json* member = object ? object->Find(name) : nullptr;
  const auto number = member ? member->Int() : std::nullopt;
  return number && *number > -farthest && *number < farthest ? std::optional(int(*number)) : std::nullopt;
}

struct Position {
  int tag, x, y;
};

std::vector<Position> PositionsOf(const Json& level) {
  std::vector<Position> positions;
  for (int i = 1, count = NumberIn(&level, "Count_Object").value_or(0); i <= count; i++) {
    const Json* position = level.Find("position_" + std::to_string(i));
    const auto tag = NumberIn(position, "Block_Tag"), x = NumberIn(position, "POSX"), y = NumberIn(position, "POSY");
    // One incomplete entry discards the whole list. ReadLevel then finds no pitch and rejects the
    // level.
    if (!tag || !x || !y) return {};
    positions.push_back({*tag, *x, *y});
  }
  return positions;
}

// The pitch of the grid: the smallest distance between two columns or rows that contain pieces. The grid may have empty
// rows. Distances of a few pixels don't count: a piece may be slightly out of line.
std::optional<int> PitchOf(const std::set<int>& xs, const std::set<int>& ys) {
  std::optional<int> pitch;
  // The sets are sorted, so only neighbours need comparing. Columns at 240, 320, 323 and 480 have
  // gaps of 80, 3 and 157; the 3 is ignored and the pitch is 80.
  for (const std::set<int>* lines : {&xs, &ys})
    for (auto line = lines->begin(); line != lines->end(); line++)
      if (line != lines->begin() && *line - *std::prev(line) >= leastPitch)
        pitch = std::min(pitch.value_or(2 * farthest), *line - *std::prev(line));
  return pitch;
}

}  // namespace

std::optional<Layout> ReadLevel(const Json& level) {
  const std::vector<Position> positions = PositionsOf(level);
  std::set<int> xs, ys;
  for (const Position& position : positions) xs.insert(position.x), ys.insert(position.y);
  const std::optional<int> found = PitchOf(xs, ys);
  if (!found) return {};
  const float pitch = float(*found);
  const int left = *xs.begin(), top = *ys.rbegin();

  Layout layout;
  float reach = 0;  // how far the blocks reach from the canvas' centre to the left or right, in cells
  for (auto [tag, x, y] : positions) {
    if (tag < 1 || tag > rotateTag) continue;
    // Rounding absorbs small offsets: with pitch 80 and left 240, x = 323 gives 1.04 and so column
    // 1.
    const Cell cell{int(std::lround(float(x - left) / pitch)), int(std::lround(float(top - y) / pitch))};
    if (!layout.board.pieces.emplace(cell, PieceOf(tag, cell)).second) return {};
    reach = std::max(reach, float(std::abs(x - posX_Center)) / pitch + 0.5f);
  }
  if (layout.board.Count(Piece::Arrow) == 0) return {};
  // A reach of 4.5 cells gives 2 / 4.5 = 0.44, while 2.5 gives 0.8 and is capped. The arrow
  // required above makes reach at least 0.5, so this never divides by zero.
  layout.blockWidth = std::min(widestBlock, halfWidth / reach);
  layout.corner = engine::Vec(left - posX_Center, top - posY_Center) * (layout.blockWidth / pitch);
  return layout;
}

Json WriteLevel(const Board& board, const std::string& answer) {
  Cell last;
  for (const auto& [cell, piece] : board.pieces) last = {std::max(last.x, cell.x), std::max(last.y, cell.y)};
  Json level;
  level["Count_Object"] = board.pieces.size();
  level["Check_Answer_Main"] = answer;
  for (int number = 1; const auto& [cell, piece] : board.pieces) {
    Json& position = level["position_" + std::to_string(number++)];
    position["Block_Tag"] = TagOf(piece);
    // Doubling before halving keeps half cells exact: four columns (last.x = 3) land at 200, 280,
    // 360 and 440, evenly around 320.
    position["POSX"] = posX_Center + (2 * cell.x - last.x) * usualPitch / 2;
    position["POSY"] = posY_Center - (2 * cell.y - last.y) * usualPitch / 2;
  }
  return level;
}

}  // namespace TapAway
