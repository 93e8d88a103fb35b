// The skins of all pieces of a toy, and lighter meshes made of them.
#ifndef TOYS_SURFACE_H
#define TOYS_SURFACE_H

#include "skin.h"

namespace toys {

using Triangles = std::vector<unsigned>;  // three spots for each

// A point of a skin as one colour sees it: on an edge between colours, two spots lie in one place.
struct Spot {
  vec3 point;
  unsigned piece, shape;
};

class Surface {
 public:
  explicit Surface(const std::vector<Piece>&);
  const std::vector<Spot>& Spots() const { return spots_; }

  // As near to so many triangles as it can come, without those that are buried in another piece.
  Triangles Simplified(size_t triangles) const;
  Triangles Silhouette(size_t triangles) const;  // no heed is paid to colours, and tiny pieces may vanish

 private:
  void Add(const Skin&, unsigned piece);
  Triangles Unburied(const Triangles&) const;

  const std::vector<Piece>& pieces_;
  std::vector<Spot> spots_;
  Triangles all_;
  // Of each spot. The simplifier takes equal points for a seam, which it coarsens like all else. Where each colour is
  // moved by a hair, it takes their edges for borders, which it can be told to leave alone.
  std::vector<vec3> joined_, parted_;
};

}  // namespace toys
#endif
