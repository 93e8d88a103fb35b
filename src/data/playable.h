// Checks level lists from the server before they replace the current ones: in most modes the player couldn't skip a
// broken level. Boards that are part of a list must be complete, and the list must contain the boards that the main
// collection uses. Whether a board can be won isn't checked.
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
