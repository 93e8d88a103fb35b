// Checks level lists before they replace the current ones, since they may come from the server. A list is accepted only
// if all its boards are complete, and if it contains the boards that the main collection uses: in most modes the player
// couldn't skip a broken level. Whether a board can be won isn't checked.
#ifndef DATA_PLAYABLE_H
#define DATA_PLAYABLE_H

#include "data/game_data.h"

namespace GameData {

bool IsWellFormed(const std::vector<GameCategory>&);  // requires CalmoGame first, at least two categories, none unknown
bool IsWellFormed(const std::vector<WaterSortLevel>&);
bool IsWellFormed(const std::vector<RiseUpLevel>&);
bool IsWellFormed(const std::vector<DataSource_LevelTable>&);
bool IsWellFormed(const std::vector<std::string>& tapAwayLevels, const Json& boards);
template <class T> bool IsWellFormed(const std::vector<T>& levels) { return !levels.empty(); }

}  // namespace GameData
#endif
