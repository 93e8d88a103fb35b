#include "cuts.h"

#include <numeric>
#include <random>

namespace jigsaws {

using namespace Jigsaw;
using engine::Vec;

// Most pieces have two tabs and two blanks, as from a real die.
SizeData Cut(int side) {
  std::mt19937 chance(side);
  std::vector<Rims> rims(side * side);
  auto cut = [&](Rim& one, Rim& other, bool isUsuallyTab) {
    const bool isTab = isUsuallyTab != (chance() % 5 == 0);
    one = isTab ? Rim::Tab : Rim::Blank;
    other = isTab ? Rim::Blank : Rim::Tab;
  };
  SizeData layout;
  for (int k = 0; k < side * side; k++) {
    const int row = k / side, column = k % side;
    if (column + 1 < side) cut(rims[k][Right], rims[k + 1][Left], (row + column) % 2 == 0);
    if (row + 1 < side) cut(rims[k][Down], rims[k + side][Up], (row + column) % 2 == 1);
    layout.Pieces.push_back({.MaskId = MaskIdOf(rims[k]), .Order = 1});
  }
  return layout;
}

// In loose rows above and below the frame, clear of the buttons and of the banner. Every third piece is upright, and so
// can be joined where it lies.
InitTransformData Scatter(int side) {
  constexpr float halfWidth = 3, near = 2.85f, far = 5.35f;  // of the room for them, from the middle, in the world
  const int count = side * side;
  const float scale = ScaleOf(side), margin = 0.9f * StartScaleOf(side) * scale;
  std::mt19937 chance(side);
  auto about = [&](float most) { return most * (float(chance() % 201) / 100 - 1); };

  std::vector<int> turns(count);
  std::iota(turns.begin(), turns.end(), 0);
  for (int i = count - 1; i > 0; i--) std::swap(turns[i], turns[chance() % (i + 1)]);

  InitTransformData poses;
  for (int turn : turns) {
    const bool isAbove = turn % 2 == 1;
    const int place = turn / 2, places = (count + !isAbove) / 2, rows = side < 5 ? 2 : 3;
    const float x = std::lerp(margin - halfWidth, halfWidth - margin, float(place) / float(places - 1));
    const float y = std::lerp(near + margin * 0.8f, far - margin * 0.8f, float(place % rows) / float(rows - 1));
    const Vec onBoard = Vec(x, (isAbove ? y : -y) + about(0.08f)) / scale + MiddleOf(side);
    poses.InitPos.emplace_back(onBoard.x, onBoard.y, -0.01f * float(turn));
    poses.InitEulerAngles.emplace_back(0, 0, turn % 3 == 0 ? 0 : about(16));
  }
  return poses;
}

}  // namespace jigsaws
