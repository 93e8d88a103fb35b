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
  virtual void WhenTogether(int /*tube*/) {}  // all four
  // For each kind that is together, somebody in the room joins in.
  virtual Sequence Invite(int tube, int number);
  virtual Sequence Rejoice();
  static Node Items(Node tube) { return tube.Child("Items"); }  // from the bottom
  Node TopOf(int tube) const { return Items(tubes_[tube]).Children().back(); }

  const int currentLevel_ = FromScene("currentLevel", 1);
  std::vector<Node> tubes_;
  int selected_ = -1;
  const Node kinds_ = Child("Kinds");
  const OwnRoom room_{object, FromScene("room")};

 private:
  Sequence Sort();
  bool HasOnlyHalves() const;
  Sequence JoinHalves();
  void FillTubes(const std::vector<SortTube>& tubes);
  Sequence MakeRoom();
  void SendOff(int tube);
  void BringMore();
  Ref<TwoTaps> TakeMoves();
  void TapTube(int tube);
  void Lift(int tube);
  void Drop(int tube);
  void Bring(int from, int to);
  Sequence BringTop(int from, int to, Seconds after);
  Sequence Fall(Node item, float rest);  // it bounces a little

  int NumberOf(Node tube) const;  // none once it has left
  float HeightOf(int place) const { return profile_.highest - profile_.apart * (3 - place); }
  int OrderOf(int place) const { return profile_.isLowerInFront ? 4 - place : place + 1; }
  void MoveTop(int tube, float height);

  const Profile profile_;
  // Moves that are done already, from one tube to another: so equal boards differ, and large ones are soon sorted.
  const std::vector<std::vector<int>> begun_ = FromScene("begun", std::vector<std::vector<int>>());
  // Further tubes, which come once the first ones are sorted
  const std::vector<std::vector<int>> latecomers_ = FromScene("latecomers", std::vector<std::vector<int>>());
  // Which of the nine a number of the board means: all are moved on by so many, that levels with equal boards differ.
  const int guise_ = FromScene("guise", 0);
  Node rack_ = Child("Board"), emptyTube_ = Child("Tube");
  SortBoard board_;                        // changes at once; the items take their time
  std::set<int> together_;                 // kinds that are
  std::multiset<int> filling_;             // a tube for each item that falls into it
  std::pair<int, int> wholeMove_{-1, -1};  // the last one, if several went: asking for it again changes nothing
};

#endif
