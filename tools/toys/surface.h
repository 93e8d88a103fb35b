// The surfaces of all pieces of a toy, and simplified meshes made from them.
#ifndef TOYS_SURFACE_H
#define TOYS_SURFACE_H

#include "skin.h"

namespace toys {

using Triangles = std::vector<unsigned>;  // indices of spots, three per triangle

// A vertex with a single colour. On the boundary between two colours, two spots have the same position.
struct Spot {
  vec3 point;
  unsigned piece, shape;
};

class Surface {
 public:
  explicit Surface(const std::vector<Piece>&);
  const std::vector<Spot>& Spots() const { return spots_; }

  // A mesh of about this many triangles, without those that are hidden inside another piece.
  Triangles Simplified(size_t triangles) const;
  Triangles Silhouette(size_t triangles) const;  // ignores colours, and may lose tiny pieces

 private:
  void Add(const Skin&, unsigned piece);
  Triangles Unburied(const Triangles&) const;

  const std::vector<Piece>& pieces_;
  std::vector<Spot> spots_;
  Triangles all_;
  // Positions of the spots for the mesh simplifier. In joined_, the spots on a colour boundary have equal positions,
  // and the simplifier coarsens the boundary. In parted_, each colour is shifted slightly: the boundary becomes a
  // border of the mesh, which the simplifier can keep.
  std::vector<vec3> joined_, parted_;
};

}  // namespace toys
#endif
