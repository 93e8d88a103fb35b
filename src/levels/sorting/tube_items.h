// Cats in glass tubes, fruit and donuts on skewers: bring together what is alike. A tap lifts the top one, another tap
// says where it goes; or a drag does both. They play levels of the water sort, one item at a time.
#ifndef LEVELS_SORTING_TUBE_ITEMS_H
#define LEVELS_SORTING_TUBE_ITEMS_H

#include <set>

#include "levels/sorting/tube_board.h"
#include "levels/sorting/tube_rows.h"
#include "levels/sorting/two_taps.h"
#include "levels/toolkit/props/own_room.h"

// There is no undo and no new start: their boards must have no position that is lost.
class TubeItemsController : public BaseController {
 public:
  Sequence Play() override;

 protected:
  struct Profile {
    float highest, apart;  // where the top one of four lies, and the next ones below it
    float lifted;
    TubeRows few, more, many;  // up to 8 tubes, up to 10, and beyond
    bool isLowerInFront = false;
  };
  explicit TubeItemsController(const Profile& profile) : profile_(profile) {}

  virtual void WhenFalling(Node item) = 0;
  virtual void WhenLanded(int /*tube*/) {}

  const std::string level_ = FromScene("WaterSort");  // whose board it is
  std::vector<Node> tubes_;
  int selected_ = -1;
  SortBoard board_;  // changes at once; the items take their time

 private:
  void FillTubes();
  Ref<TwoTaps> TakeMoves();
  void TapTube(int tube);
  void Lift(int tube);
  void Drop(int tube);
  Sequence Bring(int from, int to);
  Sequence Fall(Node item, float rest);  // it bounces a little

  // Items are counted from the bottom.
  static Node Items(Node tube) { return tube.Child("Items"); }
  Node TopOf(int tube) const { return Items(tubes_[tube]).Children().back(); }
  float HeightOf(int place) const { return profile_.highest - profile_.apart * (3 - place); }
  int OrderOf(int place) const { return profile_.isLowerInFront ? 4 - place : place + 1; }
  void MoveTop(int tube, float height);

  const Profile profile_;
  const OwnRoom room_{object, FromScene("room")};
  Node rack_ = Child("Board"), emptyTube_ = Child("Tube"), kinds_ = Child("Kinds");
  std::set<int> filling_;  // tubes into which an item falls
};

#endif
