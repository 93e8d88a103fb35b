// Pages of tiles to choose from: categories, levels, or things that the player has collected.
#ifndef UI_WIDGETS_TILE_LIST_H
#define UI_WIDGETS_TILE_LIST_H

#include "engine/engine.h"
#include "engine/scroll.h"

// A framed picture. Without a picture, the tile is a plain card.
class Tile : public Component {
 public:
  enum class State {
    Open,
    Done,   // finished
    Next,   // the next level to play, highlighted
    ForAd,  // closed, but an ad opens it
    Closed
  };
  static constexpr const char* closedVeil = "#FFF3EA6B";
  void SetState(State);
  bool SetPicture(const std::string& path);  // returns false, and changes nothing, if there is no such picture
  void SetPicture(const draw::Picture&);
  void SetColor(Color);  // colour of the plain card
  // Puts a picture on the card; if isCollected is false, only its silhouette. Returns false if there is no such
  // picture.
  bool SetItem(const std::string& path, bool isCollected = true);
  // Centres the picture on the card at this point of it: {0, 0} is its upper left corner, {1, 1} the lower right one.
  void CentreItem(Vec point);
  void SetName(std::string_view);                                    // a caption over the picture
  void SetTitle(std::string_view, Color = {});                       // large text in place of a picture
  void KeepSecret();                                                 // a padlock in place of a picture
  void SetLevel(int number, const std::string& id, int digits = 1);  // for levels of the main collection
  void ShowGuide();                                                  // a hand that taps the tile
  void OnTap(Callback<> callback);

 private:
  Ref<Image> picture_ = Child("Picture");
};

// Fills the pages of the PagedList on the same node. Tiles grow on wide screens; tablets may have more columns.
class TileList : public Component {
 public:
  TileList();
  void Init(int count, Callback<Ref<Tile>, int> fill);  // `fill` sets up each new tile; it also gets its index, from 0
  void SetCount(int count);                             // rebuilds all tiles, and keeps the scroll position
  void GoTo(int tile);                                  // jumps to the row of this tile
  // A quick swipe turns a page, or lets a vertical list run on. After a slow drag, the nearest page snaps into place.
  void TurnBySwipes();
  void ShowDots(Node dotRoot) const;  // adds dots that show the current page
  int TilesPerPage() const { return columns_ * rows_; }
  Ref<PagedList> Pages() const { return pages_; }

 private:
  void FitAll();
  Vec TileSize(int columns, float rowLength) const;
  void MeasureLastPage();
  int CountPages() const;
  Sequence FillPage(Node page, int number);
  void Place(Node tile, int number) const;
  void OnBeginDrag();
  void OnEndDrag();
  float WindowLength() const;

  Ref<PagedList> pages_ = object.Add<PagedList>();
  bool isOnePage_;                                        // all tiles are shown at once, as large as possible
  bool fewTilesGrow_ = FromScene("fewTilesGrow", false);  // if all tiles fit on one page, they are as large as possible
  // If all tiles are on one page: smallest width of a tile, divided by its height
  float minAspect_ = FromScene("narrowest", 0.f);
  int columns_, rows_;
  float rowLength_, top_;  // `top_`: space above the first row of a page
  int count_ = 0;
  Callback<Ref<Tile>, int> fill_;
  Vec dragFrom_;
  Seconds dragBegan_{};
  int pageBeforeDrag_ = 0;
};

#endif
