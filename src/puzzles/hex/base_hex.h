// Cells of a grid of hexagons: where they lie, and who is whose neighbour.
#ifndef PUZZLES_HEX_BASE_HEX_H
#define PUZZLES_HEX_BASE_HEX_H

#include "engine/values.h"

namespace QZCommon {

struct Coordinate {
  int x = 0, y = 0;  // to the right, and upwards
  bool operator==(const Coordinate&) const = default;
};

struct BaseHex {
  enum class CoordinateLayout { NoDefine, Long, Short, Flush };  // the two kinds of rows; Flush is a grid of squares
  enum class Direction { NotAdjacent, Top, Bottom, Left, Right, LeftTop, LeftBottom, RightTop, RightBottom };

  bool isStandardHex = false;  // it has a flat top, not a pointed one
  CoordinateLayout layout = CoordinateLayout::NoDefine;
  Coordinate coordinate;

  virtual ~BaseHex() = default;
  void Init(bool isStandardHex, CoordinateLayout, Coordinate);
  void CopyFromOther(const BaseHex& other) { Init(other.isStandardHex, other.layout, other.coordinate); }

  bool IsNeighbor(const BaseHex& next) const { return DirectionTo(next) != Direction::NotAdjacent; }
  Direction DirectionTo(const BaseHex&) const;

  // Whether a line of that colour leads through it. One that begins or ends here has no cell on one side.
  bool CanLink(int group, const BaseHex* from, const BaseHex* to) const;
  virtual bool CanLink(int /*group*/, Direction /*from*/, Direction /*to*/) const { return false; }

  static int RotationFromDirection(Direction, bool isStandardHex);  // degrees counter-clockwise from straight down
  static int WrapAngle(int degrees) { return (degrees % 360 + 360) % 360; }

 protected:
  int Rotation(Direction direction) const { return RotationFromDirection(direction, isStandardHex); }
};

// It counts in pixels from the middle of the canvas.
struct Grid {
  enum class Layout { EvenColumnEdge, OddColumnEdge, Square };  // which rows stand out at the left

  int raw = 7, column = 9;  // cells across, and rows
  float cellSize = 86;      // from the middle to a corner
  engine::Vec centre = {0, -300}, gap = {6, 6};
  Layout layout = Layout::EvenColumnEdge;
  bool isStandardHex = false;  // then columns are shifted, not rows

  bool Holds(Coordinate at) const { return at.x >= 0 && at.x < raw && at.y >= 0 && at.y < column; }
  BaseHex CellAt(Coordinate) const;
  engine::Vec PositionOf(Coordinate) const;

 private:
  bool IsShifted(Coordinate) const;
};

}  // namespace QZCommon
#endif
