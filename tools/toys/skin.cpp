#include "skin.h"

#include <map>
#include <unordered_map>

namespace toys {
namespace {

// The signed distances from a piece at the corners of a fine grid. The outermost corners are all outside the piece.
class Grid {
 public:
  explicit Grid(const Piece& piece) {
    const Bounds box = BoxAround(piece);
    cell_ = 0.1f * std::sqrt(Largest(box.Size()));  // cell size: 1 for a whole toy, less for a small piece
    origin_ = box.low - 1.37f * cell_;  // an uneven offset, so that no flat side runs exactly through grid corners
    corners_ = (ivec3((box.high - origin_) / cell_) + 2 + block_) / block_ * block_;
    strides_ = {1, corners_.x, corners_.x * corners_.y};
    distances_.resize(size_t(corners_.x) * corners_.y * corners_.z);
    ForEachCell(corners_, block_, [&](ivec3 first) { MeasureBlock(piece, first); });
  }

  ivec3 Cells() const { return corners_ - 1; }
  int Stride(int axis) const { return strides_[axis % 3]; }
  int Index(ivec3 corner) const { return corner.x + corner.y * strides_.y + corner.z * strides_.z; }
  float operator[](int index) const { return distances_[index]; }
  vec3 Point(vec3 corner) const { return origin_ + corner * cell_; }

 private:
  // Measures a block of corners. Far from the surface only the sign matters, so there one measurement is enough.
  void MeasureBlock(const Piece& piece, ivec3 first) {
    const float middle = Distance(piece, Point(vec3(first) + (block_ - 1) / 2.f));
    const bool isFar = std::abs(middle) > block_ * cell_;
    ForEachCell(ivec3(block_), 1, [&](ivec3 step) {
      distances_[Index(first + step)] = isFar ? middle : Distance(piece, Point(first + step));
    });
  }

  static constexpr int block_ = 4;
  float cell_;
  vec3 origin_;
  ivec3 corners_, strides_;
  std::vector<float> distances_;
};

// Surface nets: each grid edge that the surface crosses gets a quad, which joins the four cells around the edge. The
// vertex of a cell is the mean of its crossings.
Skin Wrap(const Grid& grid) {
  Skin skin;
  std::vector<vec4> crossings;  // for each vertex, the sum of its crossings and their number
  std::unordered_map<int, unsigned> pointOfCell;
  auto pointOf = [&](int cell, vec3 crossing) {
    const auto [point, isNew] = pointOfCell.try_emplace(cell, crossings.size());
    if (isNew) crossings.emplace_back(0);
    crossings[point->second] += vec4(crossing, 1);
    return point->second;
  };
  ForEachCell(grid.Cells(), 1, [&](ivec3 corner) {
    const int cell = grid.Index(corner);
    for (int axis = 0; axis < 3; axis++) {
      const float here = grid[cell], next = grid[cell + grid.Stride(axis)];
      if ((here < 0) == (next < 0)) continue;
      vec3 crossing = corner;
      crossing[axis] += here / (here - next);
      int u = grid.Stride(axis + 1), v = grid.Stride(axis + 2);
      if (next < 0) std::swap(u, v);
      const unsigned a = pointOf(cell, crossing), b = pointOf(cell - u, crossing);
      const unsigned c = pointOf(cell - u - v, crossing), d = pointOf(cell - v, crossing);
      skin.faces.push_back({{a, b, c}});
      skin.faces.push_back({{a, c, d}});
    }
  });
  for (vec4 sum : crossings) skin.points.push_back(grid.Point(vec3(sum) / sum.w));
  return skin;
}

// The distance of a surface point from the patch that a shape has formed or painted; negative inside the patch.
float FromPatchOf(const Piece& piece, unsigned index, vec3 point) {
  const Shape& shape = piece[index];
  const float fromBox = shape.Box().Distance(point);
  if (shape.action != Action::Keep && fromBox > 3 + shape.melt) return fromBox;
  const float own = shape.Distance(point);
  if (shape.action == Action::Paint) return own;
  const float others = Distance(std::span(piece).first(index), point);
  return shape.action == Action::Add ? own - others : shape.action == Action::Keep ? others - own : own + others;
}

// Assigns the faces in a shape's patch to that shape. A face that crosses the edge of the patch is split into three.
void GivePatch(Skin& skin, const Piece& piece, unsigned shape) {
  // Points closer to the patch's edge than this count as outside: splitting there would create faces without an area
  constexpr float hair = 0.01f;
  std::vector<float> sides;
  for (vec3 point : skin.points) {
    const float side = FromPatchOf(piece, shape, point);
    sides.push_back(std::abs(side) < hair ? hair : side);
  }
  auto isWithin = [&](unsigned point) { return sides[point] < 0; };

  std::map<std::pair<unsigned, unsigned>, unsigned> splits;
  auto split = [&](unsigned a, unsigned b) {
    const auto [point, isNew] = splits.try_emplace(std::minmax(a, b), skin.points.size());
    if (isNew) skin.points.push_back(mix(skin.points[a], skin.points[b], sides[a] / (sides[a] - sides[b])));
    return point->second;
  };

  for (size_t i = 0, count = skin.faces.size(); i < count; i++) {
    auto [corners, before] = skin.faces[i];
    const auto within = std::ranges::count_if(corners, isWithin);
    if (within == 3) skin.faces[i].shape = shape;
    if (within == 0 || within == 3) continue;
    const bool isLoneWithin = within == 1;
    while (isWithin(corners[0]) != isLoneWithin) std::ranges::rotate(corners, corners.begin() + 1);
    const auto [lone, b, c] = corners;
    const unsigned toB = split(lone, b), toC = split(lone, c), ofPair = isLoneWithin ? before : shape;
    skin.faces[i] = {{lone, toB, toC}, isLoneWithin ? shape : before};
    skin.faces.push_back({{toB, b, c}, ofPair});
    skin.faces.push_back({{toB, c, toC}, ofPair});
  }
}

}  // namespace

Skin SkinOf(const Piece& piece) {
  Skin skin = Wrap(Grid(piece));
  // On thin rims the vertices lie too deep by varying amounts, which looks ragged. So move them onto the surface.
  for (vec3& point : skin.points) point -= Distance(piece, point) * Normal(piece, point, 0.3f);
  for (unsigned shape = 1; shape < piece.size(); shape++)
    if (piece[shape].paint && piece[shape].soft == 0) GivePatch(skin, piece, shape);
  return skin;
}

}  // namespace toys
