// Base of the levels with cats in glass tubes, and with fruit or donuts on skewers. A tap lifts the top item, another
// tap chooses the tube or skewer to which it goes; a drag does both. The boards are those of the water sort, but items
// move one at a time.
#ifndef LEVELS_SORTING_TUBE_ITEMS_H
#define LEVELS_SORTING_TUBE_ITEMS_H

#include <set>

#include "levels/sorting/tube_board.h"
#include "levels/sorting/tube_rows.h"
#include "levels/sorting/two_taps.h"
#include "levels/toolkit/props/own_room.h"

// There is no undo and no replay, so these levels may only use boards that can't be lost.
class TubeItemsController : public BaseController {
 public:
  Sequence Play() override;

 protected:
  struct Profile {
    float highest, apart;  // height of the fourth item, and distance between items
    float lifted;
    TubeRows few, more, many;  // layouts for up to 8 tubes, up to 10, and more
    bool isLowerInFront = false;
  };
  explicit TubeItemsController(const Profile& profile) : profile_(profile) {}

  virtual void WhenFalling(Node item) = 0;
  virtual void WhenLanded(int /*tube*/) {}

  const std::string level_ = FromScene("WaterSort");  // id of the water sort level whose board is used
  std::vector<Node> tubes_;
  int selected_ = -1;
  SortBoard board_;  // updated at once, before the animation

 private:
  void FillTubes();
  Ref<TwoTaps> TakeMoves();
  void TapTube(int tube);
  void Lift(int tube);
  void Drop(int tube);
  Sequence Bring(int from, int to);
  Sequence Fall(Node item, float rest);  // falls, and bounces a little

  static Node Items(Node tube) { return tube.Child("Items"); }
  Node TopOf(int tube) const { return Items(tubes_[tube]).Children().back(); }
  // `place` is an item's position in its tube: 0 at the bottom.
  float HeightOf(int place) const { return profile_.highest - profile_.apart * (3 - place); }
  int OrderOf(int place) const { return profile_.isLowerInFront ? 4 - place : place + 1; }
  void MoveTop(int tube, float height);

  const Profile profile_;
  const OwnRoom room_{object, FromScene("room")};
  Node rack_ = Child("Board"), emptyTube_ = Child("Tube"), kinds_ = Child("Kinds");
  std::set<int> filling_;  // tubes into which an item is falling
};

#endif
