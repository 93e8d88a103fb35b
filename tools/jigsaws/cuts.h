// Random layouts of square jigsaws: the tabs of all pieces, and their start positions. `side` is the number of pieces
// along one side. Each puzzle number has a layout of its own, which is the same in every build.
#ifndef JIGSAWS_CUTS_H
#define JIGSAWS_CUTS_H

#include "puzzles/jigsaw/files.h"

namespace jigsaws {

Jigsaw::SizeData Cut(int side, int number = 0);
Jigsaw::InitTransformData Scatter(int side, int number = 0);

}  // namespace jigsaws
#endif
