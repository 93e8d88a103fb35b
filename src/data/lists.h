// The lists of the game: that of its categories, and for each of them that of its levels. A new puzzle mode has its
// name and its table in game_data, a row in lists.cpp, and one among the "categories" of LevelTable.json.
#ifndef DATA_LISTS_H
#define DATA_LISTS_H

#include "data/engine_setting.h"
#include "data/game_data.h"
#include "data/remote_config.h"

namespace GameData {

struct LevelList {
  std::string file;
  GameCategoryEnum category;  // whose levels it lists; None: it lists the categories
  std::vector<std::string> (*ids)();
  bool (*bind)(std::string_view text, From);

  // Those of ConfigManager::JsonType have these, too: the server is asked for newer ones.
  const char* key = nullptr;     // what was downloaded is kept under it,
  Kept<int>* version = nullptr;  // and this is its version
  int QZVClient::QZVSwitcherConfig::* newest = nullptr;
};
// First those of ConfigManager::JsonType, in its order; then what only the package has
std::span<const LevelList> LevelLists();

// When somebody first looks for what this list fills
void BindWhenAsked(const std::string& file, std::function<void()> bind);

}  // namespace GameData

#endif
