// What can be won in some levels. What the player has is there, and of all else there is a shadow.
#ifndef UI_WIDGETS_ALBUM_LIST_H
#define UI_WIDGETS_ALBUM_LIST_H

#include "ui/widgets/tile_list.h"

// Sits on a TileList, as a DollAlbumListWidget, a PopAlbumListWidget or a VaseAlbumListWidget. If there is a "DotRoot"
// beside it, that gets the dots of its pages.
class AlbumListWidget : public Component {
 public:
  void Init();  // opens where the latest one is

 protected:
  struct Album {
    std::string type, folder;  // as reports call it, and its pictures
    std::vector<std::string> names;
    std::string latest;
    bool (*isCollected)(std::string_view name) = nullptr;
  };
  virtual Album Open() const = 0;

 private:
  void ShowEntry(Ref<Tile> tile, int place);

  Album album_;
};

#endif
