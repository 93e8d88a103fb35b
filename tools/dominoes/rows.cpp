/*
 * Turns each row's corners into evenly spaced points, rounds the bends, spaces the points evenly
 * again, and walks along them, putting a domino wherever its rectangle is free. The occupied
 * places are shared by all rows of a table, so earlier rows win the space. Positions stay in table
 * units until ItemOn converts them.
 */
#include "rows.h"

#include <cmath>
#include <numbers>

#include "engine/tween.h"

namespace dominoes {

namespace {

using engine::inside::Between;

constexpr float fine = 0.25f;    // distance between the points of a resampled line
constexpr int smoothings = 170;  // smoothing passes: enough to turn a right angle into a bend that dominoes can follow
constexpr float halfWidth = 1.55f, halfDepth = 0.65f;  // half the size of a domino, with a small margin

std::vector<Vec> Evenly(const std::vector<Vec>& corners) {
  std::vector<Vec> line;
  // The distance to the next point, carried across corners: a piece of length 0.6 gets points at
  // 0, 0.25 and 0.5, and the next one lies 0.15 into the following piece. A repeated corner has
  // length 0 and adds nothing.
  float ahead = 0;
  for (size_t i = 1; i < corners.size(); i++) {
    const float length = Length(corners[i] - corners[i - 1]);
    for (; ahead < length; ahead += fine) line.push_back(Between(corners[i - 1], corners[i], ahead / length));
    ahead -= length;
  }
  return line;
}

std::vector<Vec> Smoothed(std::vector<Vec> line) {
  for (int pass = 0; pass < smoothings; pass++) {
    // Averages are taken from a copy, so that points already moved in this pass don't affect the
    // next ones. The two ends stay in place.
    const std::vector<Vec> before = line;
    for (size_t i = 1; i + 1 < line.size(); i++) line[i] = (before[i - 1] + before[i] * 2 + before[i + 1]) / 4;
  }
  return line;
}

struct Foot {
  Vec place, ahead;
  Vec Aside() const { return {ahead.y, -ahead.x}; }
  Foot Mirrored() const { return {{-place.x, place.y}, {-ahead.x, ahead.y}}; }
  float Reach(Vec way) const { return std::abs(Dot(ahead, way)) * halfDepth + std::abs(Dot(Aside(), way)) * halfWidth; }

  // Two rectangles are apart if a gap shows along one of their four side directions. Dominoes in
  // line need 1.3 between their middles; side by side, they need 3.1. Both ahead vectors must have
  // length 1.
  bool Overlaps(const Foot& other) const {
    return std::ranges::all_of(std::array{ahead, Aside(), other.ahead, other.Aside()}, [&](Vec way) {
      return std::abs(Dot(other.place - place, way)) < Reach(way) + other.Reach(way);
    });
  }
};

Color ColourAt(const std::vector<Color>& colours, float fraction) {
  // Needs at least one colour and a fraction from 0 to 1. With three colours, 0.25 gives 0.5:
  // halfway from the first to the second.
  const float at = fraction * float(colours.size() - 1);
  return Between(colours[size_t(at)], colours[size_t(std::ceil(at))], at - std::floor(at));
}

// A standing domino is slightly pale. It flashes when it begins to fall, and ends in its full colour.
Domino::ItemData ItemOn(const Foot& foot, Color colour) {
  return {.ItemPos = Vec(foot.place.x, 0, foot.place.y) / 10,
          .EulerAngle = {0, std::atan2(foot.ahead.x, foot.ahead.y) * 180 / std::numbers::pi_v<float>, 0},
          .ItemColor = Between(colour, Color(), 0.12f),
          .FallBeginColor = Between(colour, Color(), 0.75f),
          .FallEndColor = colour};
}

}  // namespace

std::vector<Domino::ItemData> SetUp(const Table& table) {
  std::vector<Foot> feet;
  std::vector<Domino::ItemData> items;
  for (const Row& row : table.rows) {
    const std::vector<Vec> line = Evenly(Smoothed(Evenly(row.corners)));
    for (size_t i = 0; i + 1 < line.size();) {
      const Foot foot{line[i], (line[i + 1] - line[i]) / Length(line[i + 1] - line[i])};
      const bool isTaken = (row.isMirrored && foot.Overlaps(foot.Mirrored())) ||
                           std::ranges::any_of(feet, [&](const Foot& other) { return foot.Overlaps(other); });
      if (!isTaken) {
        for (const Foot& one : row.isMirrored ? std::vector{foot, foot.Mirrored()} : std::vector{foot}) {
          feet.push_back(one);
          items.push_back(ItemOn(one, ColourAt(row.colours, float(i) / float(line.size()))));
        }
      }
      // After a blocked place, the next point is tried, 0.25 further on. After a domino, a step of
      // 2.5 skips 2.5 / 0.25 = 10 points.
      i += isTaken ? 1 : size_t(std::lround(table.step / fine));
    }
  }
  return items;
}

}  // namespace dominoes
