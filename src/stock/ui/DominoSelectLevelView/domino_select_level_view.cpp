// The testers' level picker for dominoes. It lists the ids of all boards, and ignores the number of levels it is given.
#include "game/level_table.h"
#include "ui/level_picker.h"

namespace {

struct DominoSelectLevelView : LevelPicker {
  std::vector<Entry> Entries() const override {
    std::vector<Entry> entries;
    for (const std::string& id : GameData::DominoLevelList())
      if (auto level = LevelTable::NumberIn(id)) entries.push_back({id, *level});
    return entries;
  }
};
COMPONENT(DominoSelectLevelView);

}  // namespace
