// A list of the game's categories. Closed categories show which level opens them.
#ifndef UI_WIDGETS_CATEGORY_LIST_H
#define UI_WIDGETS_CATEGORY_LIST_H

#include "data/game_data.h"
#include "ui/widgets/tile_list.h"

// Used on a node with a TileList. If there are several pages, a sibling "DotRoot" shows the page dots.
class GameCategoryListWidget : public Component {
 public:
  // The callback is called when an open category is tapped.
  void Init(Callback<GameData::GameCategory> selectGameCategory);

 private:
  void ShowCategory(Ref<Tile> tile, int place);

  int first_ = FromScene("first", 0);  // index of the first category; 1 leaves out the main collection
  bool endsWithComingSoon_ = FromScene("endsWithComingSoon", false);
  bool translatesNames_ = FromScene("translatesNames", true);
  Callback<GameData::GameCategory> selected_;
};

#endif
