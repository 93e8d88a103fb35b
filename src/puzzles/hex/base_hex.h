// The cells of a hexagonal grid: their positions and neighbours.
#ifndef PUZZLES_HEX_BASE_HEX_H
#define PUZZLES_HEX_BASE_HEX_H

#include "engine/values.h"

namespace QZCommon {

struct Coordinate {
  int x = 0, y = 0;  // x grows to the right, y upwards
  bool operator==(const Coordinate&) const = default;
};

struct BaseHex {
  // The kind of row that the cell is in. Long and Short rows alternate, and Long rows begin half a step farther left.
  // Flush rows aren't shifted; Grid creates none.
  enum class CoordinateLayout { NoDefine, Long, Short, Flush };
  enum class Direction { NotAdjacent, Top, Bottom, Left, Right, LeftTop, LeftBottom, RightTop, RightBottom };

  bool isStandardHex = false;  // true: flat top; false: pointed top
  CoordinateLayout layout = CoordinateLayout::NoDefine;
  Coordinate coordinate;

  virtual ~BaseHex() = default;
  void Init(bool isStandardHex, CoordinateLayout, Coordinate);
  void CopyFromOther(const BaseHex& other) { Init(other.isStandardHex, other.layout, other.coordinate); }

  bool IsNeighbor(const BaseHex& next) const { return DirectionTo(next) != Direction::NotAdjacent; }
  Direction DirectionTo(const BaseHex&) const;

  // Whether a line of this colour leads from the neighbour `from` through this cell to the neighbour `to`. If one of
  // them is null, the line begins or ends in this cell.
  bool CanLink(int group, const BaseHex* from, const BaseHex* to) const;
  virtual bool CanLink(int /*group*/, Direction /*from*/, Direction /*to*/) const { return false; }

  static int RotationFromDirection(Direction, bool isStandardHex);  // degrees counter-clockwise from straight down
  static int WrapAngle(int degrees) { return (degrees % 360 + 360) % 360; }

 protected:
  int Rotation(Direction direction) const { return RotationFromDirection(direction, isStandardHex); }
};

// The layout of a board. Positions are in pixels from the centre of the canvas.
struct Grid {
  enum class Layout { EvenColumnEdge, OddColumnEdge, Square };  // whether even or odd rows begin farther left

  int raw = 7, column = 9;  // cells per row, and number of rows
  float cellSize = 86;      // distance from a cell's centre to its corners
  engine::Vec centre = {0, -300}, gap = {6, 6};
  Layout layout = Layout::EvenColumnEdge;
  bool isStandardHex = false;  // true: flat tops; columns are shifted, not rows

  bool Holds(Coordinate at) const { return at.x >= 0 && at.x < raw && at.y >= 0 && at.y < column; }
  BaseHex CellAt(Coordinate) const;
  engine::Vec PositionOf(Coordinate) const;

 private:
  bool IsShifted(Coordinate) const;
};

}  // namespace QZCommon
#endif
