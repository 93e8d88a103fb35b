// Which sounds an ear could take for each other, if there is no picture.
#ifndef SOUNDS_ALIKE_H
#define SOUNDS_ALIKE_H

#include <iosfwd>

#include "recipe.h"

namespace sounds {

void TellAlike(const Book&, std::ostream& told);  // the nearest first

}  // namespace sounds
#endif
