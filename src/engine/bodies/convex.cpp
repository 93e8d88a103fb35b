#include "engine/bodies/convex.h"

#include <cmath>

namespace engine::inside {

namespace {

constexpr float thin = 0.005f;  // in units; corners that are closer together are merged

using Corners = std::vector<Vec>;

float Turn(Vec a, Vec b, Vec c) { return (b.x - a.x) * (c.y - b.y) - (b.y - a.y) * (c.x - b.x); }

void LeaveOutNearCorners(Corners& corners) {
  Corners kept;
  for (Vec corner : corners)
    if (std::ranges::none_of(kept, [=](Vec other) { return Length(corner - other) < thin; })) kept.push_back(corner);
  corners = std::move(kept);
}

bool IsWithin(Vec point, Vec a, Vec b, Vec c) {
  return Turn(a, b, point) >= 0 && Turn(b, c, point) >= 0 && Turn(c, a, point) >= 0;
}

// Whether a corner can be cut off: its triangle with both neighbours contains no other corner.
bool IsEar(const Corners& corners, size_t i) {
  size_t count = corners.size();
  Vec a = corners[(i + count - 1) % count], b = corners[i], c = corners[(i + 1) % count];
  if (Turn(a, b, c) <= 0) return false;
  return std::ranges::none_of(
      corners, [=](Vec other) { return other != a && other != b && other != c && IsWithin(other, a, b, c); });
}

std::vector<Corners> Triangles(Corners corners) {
  std::vector<Corners> triangles;
  while (corners.size() > 3) {
    size_t ear = 0, count = corners.size();
    while (ear < count && !IsEar(corners, ear)) ear++;
    if (ear == count) ear = 0;  // an outline that crosses itself may have no ear: cuts off any corner
    triangles.push_back({corners[(ear + count - 1) % count], corners[ear], corners[(ear + 1) % count]});
    corners.erase(corners.begin() + ear);
  }
  triangles.push_back(corners);
  return triangles;
}

bool IsConvex(const Corners& corners) {
  for (size_t i = 0, count = corners.size(); i < count; i++)
    if (Turn(corners[i], corners[(i + 1) % count], corners[(i + 2) % count]) < 0) return false;
  return true;
}

// Joins two polygons with a common edge. The result is empty if they have none.
Corners Join(const Corners& one, const Corners& other) {
  for (size_t i = 0; i < one.size(); i++)
    for (size_t j = 0; j < other.size(); j++) {
      if (one[i] != other[(j + 1) % other.size()] || one[(i + 1) % one.size()] != other[j]) continue;
      Corners joined;
      for (size_t k = 1; k <= one.size(); k++) joined.push_back(one[(i + k) % one.size()]);
      for (size_t k = 2; k < other.size(); k++) joined.push_back(other[(j + k) % other.size()]);
      return joined;
    }
  return {};
}

}  // namespace

float AreaOf(const Corners& corners) {
  float area = 0;
  for (size_t i = 0; i < corners.size(); i++) {
    Vec a = corners[i], b = corners[(i + 1) % corners.size()];
    area += (a.x * b.y - a.y * b.x) / 2;
  }
  return area;
}

std::vector<Corners> ConvexPieces(Corners corners, size_t mostCorners) {
  LeaveOutNearCorners(corners);
  if (corners.size() < 3) return {};
  if (AreaOf(corners) < 0) std::ranges::reverse(corners);
  std::vector<Corners> pieces = Triangles(std::move(corners));
  for (size_t i = 0; i < pieces.size(); i++)
    for (size_t j = i + 1; j < pieces.size(); j++) {
      if (pieces[i].size() + pieces[j].size() - 2 > mostCorners) continue;
      Corners joined = Join(pieces[i], pieces[j]);
      if (joined.empty() || !IsConvex(joined)) continue;
      pieces[i] = std::move(joined);
      pieces.erase(pieces.begin() + j);
      j = i;  // starts again: the larger piece may fit to pieces that didn't fit before
    }
  std::erase_if(pieces, [](const Corners& piece) { return AreaOf(piece) < thin * thin; });
  return pieces;
}

}  // namespace engine::inside
