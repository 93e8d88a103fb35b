#include "surface.h"

#include <meshoptimizer.h>

#include <unordered_map>

namespace toys {
namespace {

Triangles Reduced(const Triangles& from, const std::vector<vec3>& points, size_t triangles) {
  constexpr float worstError = 0.05f;  // relative to the toy's size
  Triangles to(from.size());
  to.resize(meshopt_simplify(to.data(), from.data(), from.size(), &points[0].x, points.size(), sizeof(vec3),
                             std::min(3 * triangles, from.size()), worstError, meshopt_SimplifyLockBorder, nullptr));
  return to;
}

// Whether a triangle lies inside a piece. It isn't enough to test its corners: those of a drum's skin are all inside
// its hoop.
bool IsBuried(vec3 a, vec3 b, vec3 c, const Piece& piece) {
  constexpr float depth = 2;  // how deep the triangle must lie: the other piece shrinks a little when it is simplified
  const std::array points = {a, b, c, (a + b) / 2.f, (b + c) / 2.f, (c + a) / 2.f, (a + b + c) / 3.f};
  return std::ranges::all_of(points, [&](vec3 point) { return Distance(piece, point) < -depth; });
}

}  // namespace

Surface::Surface(const std::vector<Piece>& pieces) : pieces_(pieces) {
  for (unsigned piece = 0; piece < pieces.size(); piece++) Add(SkinOf(pieces[piece]), piece);
}

void Surface::Add(const Skin& skin, unsigned piece) {
  constexpr float hair = 1e-4f;
  const Piece& shapes = pieces_[piece];
  std::unordered_map<size_t, unsigned> spotOf;
  for (const Face& face : skin.faces) {
    const size_t paint = std::ranges::find(shapes, shapes[face.shape].paint, &Shape::paint) - shapes.begin();
    for (unsigned corner : face.corners) {
      const auto [spot, isNew] = spotOf.try_emplace(corner * shapes.size() + paint, spots_.size());
      all_.push_back(spot->second);
      if (!isNew) continue;
      spots_.push_back({skin.points[corner], piece, face.shape});
      joined_.push_back(skin.points[corner]);
      parted_.push_back(skin.points[corner] + hair * float(paint));
    }
  }
}

// A single step would turn round eyes and dots into hexagons. So the first step makes a finer mesh, and the second one
// keeps that mesh's colour boundaries. If this leaves too many triangles, tries again with a coarser first mesh.
Triangles Surface::Simplified(size_t triangles) const {
  Triangles richer = all_, simple;
  for (float times : {2.5f, 2.f, 1.5f, 1.f}) {
    richer = Reduced(richer, joined_, size_t(times * float(triangles)));
    simple = Reduced(richer, parted_, triangles);
    if (simple.size() <= 3 * triangles) break;
  }
  return Unburied(simple);
}

Triangles Surface::Silhouette(size_t triangles) const {
  Triangles welded(all_.size());
  meshopt_generateShadowIndexBuffer(welded.data(), all_.data(), all_.size(), joined_.data(), joined_.size(),
                                    sizeof(vec3), sizeof(vec3));
  return Unburied(Reduced(welded, parted_, triangles));
}

Triangles Surface::Unburied(const Triangles& triangles) const {
  Triangles kept;
  for (auto corners = triangles.begin(); corners != triangles.end(); corners += 3) {
    auto buries = [&](const Piece& piece) {
      return IsBuried(joined_[corners[0]], joined_[corners[1]], joined_[corners[2]], piece);
    };
    if (std::ranges::none_of(pieces_, buries)) kept.insert(kept.end(), corners, corners + 3);
  }
  meshopt_optimizeVertexCache(kept.data(), kept.data(), kept.size(), spots_.size());
  return kept;
}

}  // namespace toys
