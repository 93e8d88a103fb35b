// Finds sounds that are easily confused by ear.
#ifndef SOUNDS_ALIKE_H
#define SOUNDS_ALIKE_H

#include <iosfwd>

#include "recipe.h"

namespace sounds {

void TellAlike(const Book&, std::ostream& told);  // prints the most similar pairs first

}  // namespace sounds
#endif
