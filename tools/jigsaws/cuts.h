// How a square is cut into so many pieces, and how they lie around the board at first. The same in every build.
#ifndef JIGSAWS_CUTS_H
#define JIGSAWS_CUTS_H

#include "puzzles/jigsaw/files.h"

namespace jigsaws {

Jigsaw::SizeData Cut(int side);
Jigsaw::InitTransformData Scatter(int side);

}  // namespace jigsaws
#endif
