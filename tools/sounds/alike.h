// Finds sounds that are easily confused by ear.
#ifndef SOUNDS_ALIKE_H
#define SOUNDS_ALIKE_H

#include <iosfwd>

#include "recipe.h"

namespace sounds {

// Lists the pairs of sounds that are easily confused, the most similar first
void PrintSimilarPairs(const Book&, std::ostream& log);

}  // namespace sounds
#endif
