// How a square is cut into so many pieces, and how they lie around the board at first. Each puzzle, by its number, has
// a die and a heap of its own; they are the same in every build.
#ifndef JIGSAWS_CUTS_H
#define JIGSAWS_CUTS_H

#include "puzzles/jigsaw/files.h"

namespace jigsaws {

Jigsaw::SizeData Cut(int side, int number = 0);
Jigsaw::InitTransformData Scatter(int side, int number = 0);

}  // namespace jigsaws
#endif
