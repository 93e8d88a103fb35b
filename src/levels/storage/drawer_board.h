// Base class of levels in which the player puts items into drawers, which open and close at a touch.
#ifndef LEVELS_STORAGE_DRAWER_BOARD_H
#define LEVELS_STORAGE_DRAWER_BOARD_H

#include "levels/storage/put_away_board.h"

// The drawer's own image shows it open. Its child "Closed", if there is one, shows it closed. Items in the drawer move
// along with it.
struct Drawer : Component {
  char letter = 0;  // the first letter of the names of its items
  float openY = 0, closedY = 0;
  bool isOpen = false, isMoving = false;
  int coming = 0;  // number of items that are flying into it; until they arrive, the drawer doesn't move
  Node closedLook = object.Child("Closed");

  Sequence Slide(bool open);
  Sequence Take(Node node);
  void ShowLook();
};

// A full drawer closes by itself, and the next one opens. While a drawer is open, nothing can be put into those below
// it.
class DrawerBoard : public PutAwayBoard {
 protected:
  void AddDrawer(char letter, Ref<Drawer>, float openY, float closedY);  // call it for the uppermost drawer first
  Sequence CloseDrawers();
  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override;

  SoundName slideSound_ = "roll_paper";
  Lasting guide_;  // hand that shows at the start that drawers can be tapped

 private:
  void Touch(Node other, const Finger&) override;
  Ref<Item> PlaceFor(Ref<Item> item) override;
  OwnPlaces PlacesFor(Ref<Item> item) const override;
  Ref<Drawer> DrawerOf(Ref<Item>) const;
  bool IsFull(Ref<Drawer>) const;

  std::vector<Ref<Drawer>> drawers_;
};

#endif
