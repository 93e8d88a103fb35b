/*
 * Works out which cells touch, in which direction, and where each cell lies. Grid::CellAt()
 * derives a cell's layout from its row or column, and DirectionTo() needs that layout to tell
 * which diagonal cells are adjacent. A cell left at NoDefine therefore has no neighbours.
 */
#include "puzzles/hex/base_hex.h"

#include <cmath>
#include <numbers>

namespace QZCommon {

using engine::Vec;
using enum BaseHex::CoordinateLayout;
using enum BaseHex::Direction;

void BaseHex::Init(bool isStandard, CoordinateLayout coordinateLayout, Coordinate at) {
  isStandardHex = isStandard;
  layout = coordinateLayout;
  coordinate = at;
}

BaseHex::Direction BaseHex::DirectionTo(const BaseHex& to) const {
  int dx = to.coordinate.x - coordinate.x, dy = to.coordinate.y - coordinate.y;
  if (layout != Flush) {
    // Converts `along` to half steps. The next row is shifted by half a step, so its two adjacent cells are half a step
    // to the left and to the right.
    int across = isStandardHex ? dx : dy, &along = isStandardHex ? dy : dx;
    // From a Long row of pointed hexagons, the cell at dx = 0, dy = 1 gets 2 * 0 + 1 = 1 and is
    // RightTop; dx = -1 gives -1, LeftTop; dx = 1 gives 3, too far.
    if (across != 0) along = 2 * along + (layout == Long ? 1 : -1);
  }
  if (layout == NoDefine || std::abs(dx) > 1 || std::abs(dy) > 1) return NotAdjacent;
  constexpr Direction around[3][3] = {
      {LeftTop, Top, RightTop}, {Left, NotAdjacent, Right}, {LeftBottom, Bottom, RightBottom}};
  // The table starts with the upper row because y grows upwards: dx = 1, dy = 1 reads
  // around[0][2].
  return around[1 - dy][1 + dx];
}

bool BaseHex::CanLink(int group, const BaseHex* from, const BaseHex* to) const {
  return CanLink(group, from ? DirectionTo(*from) : NotAdjacent, to ? DirectionTo(*to) : NotAdjacent);
}

int BaseHex::RotationFromDirection(Direction direction, bool isStandardHex) {
  // Both tables follow the order of Direction and must change with it.
  constexpr int pointyTop[] = {0, 0, 0, 270, 90, 210, 330, 150, 30};
  constexpr int flatTop[] = {0, 180, 0, 270, 90, 240, 300, 120, 60};
  return (isStandardHex ? flatTop : pointyTop)[int(direction)];
}

bool Grid::IsShifted(Coordinate at) const {
  // Comparing with 0 also works for negative coordinates, where the remainder is -1.
  bool isOdd = (isStandardHex ? at.x : at.y) % 2 != 0;
  return layout != Layout::Square && isOdd == (layout == Layout::EvenColumnEdge);
}

BaseHex Grid::CellAt(Coordinate at) const {
  BaseHex cell;
  // Pointed rows shift to the right, so the unshifted ones are Long. Flat columns shift down, so
  // there the shifted ones are Long.
  cell.Init(isStandardHex, layout == Layout::Square || IsShifted(at) == isStandardHex ? Long : Short, at);
  return cell;
}

Vec Grid::PositionOf(Coordinate at) const {
  const float narrow = cellSize * std::numbers::sqrt3_v<float>, nested = cellSize * 1.5f;
  const Vec step = isStandardHex ? Vec(nested, narrow) : Vec(narrow, nested) + gap;
  // With 7 cells per row, x = 3 lies at the centre; with 9 rows, y = 4 lies half a step above it.
  Vec steps = {at.x - (raw - 1) / 2.f, at.y - (column - 2) / 2.f};
  if (IsShifted(at)) steps += isStandardHex ? Vec(0, -0.5) : Vec(0.5, 0);
  return centre + Vec(steps.x * step.x, steps.y * step.y);
}

}  // namespace QZCommon
