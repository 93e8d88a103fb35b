// An album of the dolls, toys or vases that the player wins in some levels. Missing ones are shown as silhouettes.
#ifndef UI_WIDGETS_ALBUM_LIST_H
#define UI_WIDGETS_ALBUM_LIST_H

#include "ui/widgets/tile_list.h"

// The base of DollAlbumListWidget, PopAlbumListWidget and VaseAlbumListWidget, which are used on a node with a
// TileList. If the node has a sibling "DotRoot", the page dots are shown there.
class AlbumListWidget : public Component {
 public:
  void Init();  // fills the pages; the album of dolls opens at the latest doll

 protected:
  struct Album {
    std::string type, folder;  // name of the album in analytics; folder of its pictures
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
