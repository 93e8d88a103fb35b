// The levels of the puzzles are read when somebody first looks for them. Most players open few of the modes, and each
// would wait for all of them at every start.
#ifndef DATA_LATE_LISTS_H
#define DATA_LATE_LISTS_H

#include "data/game_data.h"

namespace GameData {

void BindWhenAsked(GameCategoryEnum, const std::function<void()>& bind);  // the main collection is read at once
void BindDotPosWhenAsked(const std::function<void()>& bind);

}  // namespace GameData

#endif
