// What the rows of a table enclose is painted on its cloth, in their colours: so they show a heart, and not only a
// line.
#ifndef PUZZLES_DOMINO_PAINTING_H
#define PUZZLES_DOMINO_PAINTING_H

#include "engine/draw/gpu.h"
#include "puzzles/domino/item_data.h"

namespace Domino {

struct Painting {
  engine::draw::Mesh mesh;  // up is away from the player
  engine::Vec face;         // where there is the most room for one
  float roomForFace = 0;    // around that. 0: the dominoes draw a face of their own, or something else within
};
Painting PaintingFor(const std::vector<ItemData>&);

}  // namespace Domino
#endif
