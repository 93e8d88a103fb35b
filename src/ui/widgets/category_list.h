// The game's categories, to choose from. Those that are still closed tell which level opens them.
#ifndef UI_WIDGETS_CATEGORY_LIST_H
#define UI_WIDGETS_CATEGORY_LIST_H

#include "data/game_data.h"
#include "ui/widgets/tile_list.h"

// Sits on a TileList. If there is more than one page, a "DotRoot" beside it gets their dots.
class GameCategoryListWidget : public Component {
 public:
  void Init(Callback<GameData::GameCategory> selectGameCategory);  // one that is open was tapped

 private:
  void ShowCategory(Ref<Tile> tile, int place);

  int first_ = FromScene("first", 0);  // 1: without the main collection
  bool endsWithComingSoon_ = FromScene("endsWithComingSoon", false);
  bool translatesNames_ = FromScene("translatesNames", true);
  Callback<GameData::GameCategory> selected_;
};

#endif
