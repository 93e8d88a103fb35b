// Pages full of tiles, to choose from: categories, levels, what was collected.
#ifndef UI_WIDGETS_TILE_LIST_H
#define UI_WIDGETS_TILE_LIST_H

#include "engine/engine.h"
#include "engine/scroll.h"

// A picture in a frame. It is a plain card until it is told what to show.
class Tile : public Component {
 public:
  enum class State {
    Open,
    Done,   // finished before
    Next,   // to be played next: it leads
    ForAd,  // closed, but a video opens it
    Closed
  };
  static constexpr const char* closedVeil = "#FFF3EA6B";
  void SetState(State);
  bool SetPicture(const std::string& path);  // false: there is none, and nothing changes
  void SetPicture(const draw::Picture&);
  void SetColor(Color);                                            // of the card
  bool SetItem(const std::string& path, bool isCollected = true);  // whole, on the card; or its shadow. False: as above
  void CentreItem(Vec point);      // of its picture: {0, 0} is the upper left corner, {1, 1} the lower right one
  void SetName(std::string_view);  // over the picture
  void SetTitle(std::string_view, Color = {});                       // large, in place of a picture
  void KeepSecret();                                                 // a padlock there
  void SetLevel(int number, const std::string& id, int digits = 1);  // of the main collection
  void ShowGuide();                                                  // a hand that taps it
  void OnTap(Callback<> callback);

 private:
  Ref<Image> picture_ = Child("Picture");
};

// Sits on a PagedList, and fills its pages. On wide screens tiles grow, and on tablets there may be a column more.
class TileList : public Component {
 public:
  TileList();
  void Init(int count, Callback<Ref<Tile>, int> fill);  // fills a new tile; the first one is 0
  void SetCount(int count);                             // all of them are made anew, and the list stays where it is
  void GoTo(int tile);                                  // at once: its row is the first that is seen
  void TurnBySwipes();  // a quick one turns a page, or lets a list run up and down; else the nearest page comes to rest
  void ShowDots(Node dotRoot) const;  // that tell which page is seen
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
  bool isOnePage_;                                        // all are seen at once, as large as they can be
  bool fewTilesGrow_ = FromScene("fewTilesGrow", false);  // the same, as long as one page holds them
  float narrowest_ = FromScene("narrowest", 0.f);         // that such a tile gets, seen from its height
  int columns_, rows_;
  float rowLength_, top_;  // above the first row of a page
  int count_ = 0;
  Callback<Ref<Tile>, int> fill_;
  Vec dragFrom_;
  Seconds dragBegan_{};
  int pageBeforeDrag_ = 0;
};

#endif
