/*
 * Draws outlines onto a grid over the view, from front to back, and reports which share of each
 * one's cells was still free. VisibleFractions uses one Grid for the whole list. For each row,
 * Crossings finds where the line through the cell centres enters and leaves the outline, and
 * LayBelow counts and claims the cells in between. A claimed cell stays taken, so the order of the
 * outlines decides the result.
 */
#include "levels/cleaning/KitchenWholeCleaning/visible_fractions.h"

#include <algorithm>
#include <cmath>

using engine::Rect, engine::Vec;

namespace {

// The x coordinates at which a horizontal line crosses the outline, in ascending order
std::vector<float> Crossings(const std::vector<Vec>& outline, float y) {
  std::vector<float> crossings;
  Vec from = outline.back();
  for (Vec to : outline) {
    // An end point exactly on the line counts as below it, so two edges that meet there don't both
    // report a crossing where the outline passes through. Horizontal edges never pass the test,
    // which also rules out a division by zero.
    if ((from.y > y) != (to.y > y)) crossings.push_back(std::lerp(from.x, to.x, (y - from.y) / (to.y - from.y)));
    from = to;
  }
  std::ranges::sort(crossings);
  return crossings;
}

class Grid {
 public:
  Grid(Rect view, float cell) : view_(view), cell_(cell) {}

  // Puts an outline behind all earlier ones. Returns the fraction of its cells that were still free.
  float LayBelow(const std::vector<Vec>& outline) {
    if (outline.empty()) return 0;
    int cells = 0, seen = 0;
    const auto [low, high] = std::ranges::minmax(outline, {}, &Vec::y);
    for (int row = Row(low.y); row < Row(high.y); row++) {
      const std::vector<float> crossings = Crossings(outline, view_.y + (float(row) + 0.5f) * cell_);
      // Crossings come in pairs of entry and exit. An arch with crossings at 4, 5, 7 and 8 fills 4
      // to 5 and 7 to 8, and leaves its opening free.
      for (size_t i = 0; i + 1 < crossings.size(); i += 2)
        for (int column = Column(crossings[i]), end = Column(crossings[i + 1]); column < end; column++) {
          // Cells outside the view are counted here but can't be taken, so they lower the
          // fraction.
          cells++;
          seen += Take(column, row);
        }
    }
    return cells > 0 ? float(seen) / float(cells) : 0;
  }

 private:
  int Column(float x) const { return int(std::lround((x - view_.x) / cell_)); }
  int Row(float y) const { return int(std::lround((y - view_.y) / cell_)); }

  bool Take(int column, int row) {
    if (column < 0 || column >= columns_ || row < 0 || row >= rows_ || isTaken_[row * columns_ + column]) return false;
    isTaken_[row * columns_ + column] = true;
    return true;
  }

  Rect view_;
  float cell_;
  // Must stay below view_ and cell_, because Column and Row read them during initialization.
  int columns_ = Column(view_.x + view_.width), rows_ = Row(view_.y + view_.height);
  std::vector<bool> isTaken_ = std::vector<bool>(size_t(columns_) * rows_);
};

}  // namespace

std::vector<float> VisibleFractions(const std::vector<std::vector<Vec>>& outlines, Rect view, float cell) {
  Grid grid(view, cell);
  std::vector<float> fractions;
  for (const std::vector<Vec>& outline : outlines) fractions.push_back(grid.LayBelow(outline));
  return fractions;
}
