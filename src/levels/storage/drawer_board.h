// Putting things away into drawers, which open at a touch. Things go in only while the way is free.
#ifndef LEVELS_STORAGE_DRAWER_BOARD_H
#define LEVELS_STORAGE_DRAWER_BOARD_H

#include "levels/storage/put_away_board.h"

// Its own picture shows it open, and its part "Closed", if there is one, closed. What lies in it comes along.
struct Drawer : Component {
  char letter = 0;  // the names of things that go into it begin with this
  float openY = 0, closedY = 0;
  bool isOpen = false, isMoving = false;
  int coming = 0;  // things that fly into it: until they are there it stays where it is
  Node closedLook = object.Child("Closed");

  Sequence Slide(bool open);
  Sequence Take(Node thing);
  void ShowLook();
};

// A full drawer closes by itself, and the next one opens. What hangs open above another is in its way.
class DrawerBoard : public PutAwayBoard {
 protected:
  void AddDrawer(char letter, Ref<Drawer>, float openY, float closedY);  // from the top down
  Sequence CloseDrawers();
  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override;

  SoundName slideSound_ = "roll_paper";
  Lasting guide_;  // a hand that taps where the player may begin

 private:
  void Touch(Node other, const Finger&) override;
  Ref<Item> PlaceFor(Ref<Item> item) override;
  OwnPlaces PlacesFor(Ref<Item> item) const override;
  Ref<Drawer> DrawerOf(Ref<Item>) const;
  bool IsFull(Ref<Drawer>) const;

  std::vector<Ref<Drawer>> drawers_;
};

#endif
