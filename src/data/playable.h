// Lists come from the net, too. One is taken only if its boards are whole, and if those are there that the main
// collection borrows: most modes have no way past a broken one. That a whole one can be won is up to whoever made it.
#ifndef DATA_PLAYABLE_H
#define DATA_PLAYABLE_H

#include "data/game_data.h"

namespace GameData {

bool IsWellFormed(const std::vector<GameCategory>&);  // the main one, others, none that is unknown
bool IsWellFormed(const std::vector<WaterSortLevel>&);
bool IsWellFormed(const std::vector<RiseUpLevel>&);
bool IsWellFormed(const std::vector<DataSource_LevelTable>&);
bool IsWellFormed(const std::vector<std::string>& tapAwayLevels, const Json& boards);
template <class T> bool IsWellFormed(const std::vector<T>& levels) { return !levels.empty(); }

}  // namespace GameData
#endif
