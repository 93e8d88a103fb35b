#include "cuts.h"

#include <algorithm>
#include <random>

namespace jigsaws {

using namespace Jigsaw;
using engine::Vec;

// Inner pieces get two tabs and two blanks, but one joint in five is reversed.
SizeData Cut(int side, int number) {
  std::mt19937 random(side + 100 * number);
  std::vector<Rims> rims(side * side);
  auto cut = [&](Rim& one, Rim& other, bool isUsuallyTab) {
    const bool isTab = isUsuallyTab != (random() % 5 == 0);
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

namespace {

// Random points in an area of this size around the origin, pushed apart until none are closer than `apart`
std::vector<Vec> Strew(int count, Vec size, float apart, std::mt19937& random) {
  auto within = [&](float length) { return length * (float(random() % 1001) / 1000 - 0.5f); };
  std::vector<Vec> points(count);
  for (Vec& point : points) point = Vec(within(size.x), within(size.y));
  for (int patience = 2000; patience > 0; patience--) {
    bool isQuiet = true;
    for (Vec& one : points)
      for (Vec& other : points) {
        const Vec way = one - other;
        if (&one == &other || Length(way) >= apart) continue;
        const Vec step = Length(way) > 0 ? way / Length(way) * ((apart - Length(way)) * 0.25f) : Vec(0.01f, 0.01f);
        for (auto [point, sign] : {std::pair(&one, 1.f), {&other, -1.f}})
          *point = Vec(std::clamp(point->x + sign * step.x, -size.x / 2, size.x / 2),
                       std::clamp(point->y + sign * step.y, -size.y / 2, size.y / 2));
        isQuiet = isQuiet && Length(step) < 0.01f;
      }
    if (isQuiet) break;
  }
  return points;
}

}  // namespace

// The pieces lie scattered above and below the board, clear of the buttons and the banner, and hardly overlap. Every
// third one is upright, so that others can be joined to it where it lies.
InitTransformData Scatter(int side, int number) {
  // Limits of the two areas for the pieces, in world units from the middle of the board
  constexpr float halfWidth = 3, near = 2.85f, far = 5.4f;
  const int count = side * side, above = count / 2;
  const float scale = ScaleOf(side), piece = cellWidth * StartScaleOf(side) * scale;
  const Vec room(2 * halfWidth - 1.5f * piece, far - near - piece);
  std::mt19937 random(side + 100 * number);

  std::vector<Vec> places;
  for (auto [many, middle] : {std::pair(above, (near + far) / 2), {count - above, -(near + far) / 2}})
    for (Vec place : Strew(many, room, 1.12f * piece, random)) places.push_back(place + Vec(0, middle));
  for (int i = count - 1; i > 0; i--) std::swap(places[i], places[random() % (i + 1)]);

  InitTransformData poses;
  for (int i = 0; i < count; i++) {
    const Vec onBoard = places[i] / scale + MiddleOf(side);
    poses.InitPos.emplace_back(onBoard.x, onBoard.y, -0.01f * float(random() % count));
    poses.InitEulerAngles.emplace_back(0, 0, i % 3 == 0 ? 0 : float(random() % 45) - 22);
  }
  return poses;
}

}  // namespace jigsaws
