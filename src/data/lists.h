// All level lists, and the list of categories. A new puzzle mode needs its name and table in game_data.h, a row in
// lists.cpp, and a row among the "categories" of LevelTable.json.
#ifndef DATA_LISTS_H
#define DATA_LISTS_H

#include "data/engine_setting.h"
#include "data/game_data.h"
#include "data/remote_config.h"

namespace GameData {

struct LevelList {
  std::string file;
  GameCategoryEnum category;  // the category whose levels it lists; None for the list of categories
  std::vector<std::string> (*ids)();
  bool (*bind)(std::string_view text, From);

  // Only for lists that the server can update, which are those of ConfigManager::JsonType:
  const char* key = nullptr;      // key of the saved download
  Saved<int>* version = nullptr;  // version of that download
  int QZVClient::QZVSwitcherConfig::* newest = nullptr;
};
// The lists of ConfigManager::JsonType in their order, then those that exist only in the package
std::span<const LevelList> LevelLists();

// Delays filling a list until it is first read.
void BindOnFirstUse(const std::string& file, std::function<void()> bind);

}  // namespace GameData

#endif
