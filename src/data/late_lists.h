// The two longest lists of levels are read when somebody first looks into them. Most players open few of the modes, and
// each would wait for them at every start.
#ifndef DATA_LATE_LISTS_H
#define DATA_LATE_LISTS_H

#include "data/game_data.h"

namespace GameData {

void BindWhenAsked(GameCategoryEnum, const std::function<void()>& bind);  // other lists than those at once

}  // namespace GameData

#endif
