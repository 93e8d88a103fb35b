/*
 * Finds what the dominoes of a table enclose and builds a coloured mesh for it. Grid floods a grid
 * of points from one corner and stops near dominoes; what the flood doesn't reach is inside, and
 * the shore where it stopped gives the depth of a point. PaintingFor then makes a vertex of each
 * inside point, blends its colour from the dominoes of the outline, fades it by depth and keeps
 * the roomiest point for a face.
 */
#include "puzzles/domino/painting.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

namespace Domino {

namespace {

using engine::Color;
using engine::Vec;

constexpr float apart = 0.1f;  // from one point of the grid to the next
// With steps of 0.1 from (-3, -3), the grid reaches to (3, 6).
constexpr int columns = 61, rows = 91;
const Vec corner(-3, -3);
constexpr float reach = 0.36f;  // a gap that is narrower than twice this doesn't let the outside in
constexpr float softness = 0.12f;

Vec FootOf(const ItemData& item) { return {item.ItemPos.x, item.ItemPos.z}; }

struct Grid {
  const std::vector<ItemData>& items;
  std::vector<bool> isOutside = std::vector<bool>(columns * rows);
  std::vector<Vec> shore;  // where the outside ends

  explicit Grid(const std::vector<ItemData>& all) : items(all) {
    std::vector<int> open = {0};
    isOutside[0] = true;
    while (!open.empty()) {
      const int at = open.back(), column = at % columns, row = at / columns;
      open.pop_back();
      for (auto [x, y] : {std::pair(column - 1, row), {column + 1, row}, {column, row - 1}, {column, row + 1}}) {
        if (x < 0 || y < 0 || x >= columns || y >= rows || isOutside[y * columns + x]) continue;
        if (ToDominoes(Point(x, y)) < reach) {
          // The shore is made of the last flooded points, about reach away from the row, which is
          // why Depth subtracts reach.
          shore.push_back(Point(column, row));
          continue;
        }
        isOutside[y * columns + x] = true;
        open.push_back(y * columns + x);
      }
    }
  }

  static Vec Point(int column, int row) { return corner + Vec(float(column), float(row)) * apart; }

  float ToDominoes(Vec point) const {
    float least = std::numeric_limits<float>::max();
    for (const ItemData& item : items) least = std::min(least, Length(FootOf(item) - point));
    return least;
  }

  // From a row, which itself is at 0
  float Depth(Vec point) const {
    float least = std::numeric_limits<float>::max();
    for (Vec one : shore) least = std::min(least, Length(one - point));
    return least - reach;
  }
};

// That of the nearest dominoes around it; where two rows are near, a blend of both
Color ColorAt(Vec point, const std::vector<ItemData>& outline) {
  Color sum(0, 0, 0, 0);
  for (const ItemData& item : outline) {
    // Falls off steeply: a domino at 0.3 weighs about 55, one at 0.6 about 7. The 0.01 keeps the
    // weight finite at distance 0.
    const float weight = 1 / (std::pow(Length(FootOf(item) - point), 4.f) + 0.01f);
    const Color& one = item.FallEndColor;
    // The alpha holds the sum of the weights, by which the result is divided.
    sum = {sum.r + one.r * weight, sum.g + one.g * weight, sum.b + one.b * weight, sum.a + weight};
  }
  return {sum.r / sum.a, sum.g / sum.a, sum.b / sum.a};
}

}  // namespace

Painting PaintingFor(const std::vector<ItemData>& items) {
  const Grid grid(items);
  std::vector<ItemData> outline;
  std::ranges::copy_if(items, std::back_inserter(outline),
                       [&](const ItemData& item) { return grid.Depth(FootOf(item)) <= 2 * reach; });
  Painting painting;
  std::vector<int> vertices(columns * rows, -1);
  for (int at = 0; at < columns * rows; at++) {
    if (grid.isOutside[at]) continue;
    const Vec point = Grid::Point(at % columns, at / columns);
    const float depth = grid.Depth(point), room = std::min(depth, grid.ToDominoes(point));
    Color color = ColorAt(point, outline);
    // Softens the edge: a depth of 0.03 gives an alpha of 0.25, and from 0.12 on the paint is
    // opaque.
    color.a = std::clamp(depth / softness, 0.f, 1.f);
    vertices[at] = int(painting.mesh.vertices.size());
    painting.mesh.vertices.push_back({.position = point, .color = color});
    if (room > painting.roomForFace) painting.roomForFace = room, painting.face = point;
  }
  for (int at = 0; at + columns + 1 < columns * rows; at++) {
    const int square[] = {vertices[at], vertices[at + 1], vertices[at + columns + 1], vertices[at + columns]};
    // A corner without a vertex lies outside, so the square can't be drawn.
    if (std::ranges::min(square) < 0) continue;
    auto isClear = [&](int vertex) { return painting.mesh.vertices[vertex].color.a == 0; };
    if (std::ranges::all_of(square, isClear)) continue;
    for (int i : {0, 1, 2, 0, 2, 3}) painting.mesh.triangles.push_back(square[i]);
  }
  // Dominoes deeper than twice reach aren't in the outline. They already show something within, so
  // no room is reported for a face.
  if (outline.size() < items.size()) painting.roomForFace = 0;
  return painting;
}

}  // namespace Domino
