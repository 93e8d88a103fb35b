#include "levels/sorting/tube_rows.h"

void LayOutTubes(Node board, const TubeRows& rows, Node shelves) {
  std::vector<Node> tubes = board.Children();
  int count = tubes.size(), first = count;
  if (count > 4) first = rows.isHalved ? (count + 1) / 2 : count / 2 + 1;
  float left = -rows.step * (first - 1) / 2;
  for (int i = 0; i < count; i++) {
    float height = count <= 4 ? 0 : i < first ? rows.upper : rows.lower;
    tubes[i].SetLocalPosition({left + rows.step * (i % first), height, 0});
  }
  float side = left - 0.64f;
  board.SetScale(side < rows.edge ? std::min(rows.edge / side, rows.largest) : rows.largest);
  for (int row = 0; row < 2; row++) {
    Node shelf = shelves.Child(row), tube = tubes[row == 0 ? 0 : count - 1];
    shelf.SetPosition({.y = tube.ToWorld({0, -rows.foot}).y});
    shelf.Show(row == 0 || first < count);
  }
}
