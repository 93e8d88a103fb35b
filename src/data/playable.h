// Lists come from the net, too. One is taken only if its boards are whole, and if those are there that the main
// collection borrows: most modes have no way past a broken one. That a whole one can be won is up to whoever made it.
#ifndef DATA_PLAYABLE_H
#define DATA_PLAYABLE_H

#include "data/game_data.h"

namespace GameData {

bool CanBePlayed(GameCategoryEnum category);  // with the list that holds now
bool AreModes(std::string_view text);         // a list of categories: the main one, others, none that is unknown

}  // namespace GameData
#endif
