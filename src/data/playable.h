// Lists come from the net, too. One is taken only if each of its boards can be played to its end: most modes have no
// way past a board, so a single bad one would close them for good.
#ifndef DATA_PLAYABLE_H
#define DATA_PLAYABLE_H

#include "data/game_data.h"

namespace GameData {

// The list that holds now. None: that of the categories
bool CanBePlayed(GameCategoryEnum category);

}  // namespace GameData
#endif
