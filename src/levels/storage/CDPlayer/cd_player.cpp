// The player puts a CD player's parts and discs in place. Then it plays.
#include "levels/storage/drawer_board.h"

namespace {

struct CDPlayer : DrawerBoard {
  Node cd_ = Child("Static/CD");

  Sequence Play() override {
    Ref<Drawer> drawer = Child("Static/Drawer");
    drawer->isOpen = true;
    AddDrawer('D', drawer, -5.13, -0.63);
    slideSound_ = "none";
    Sequence away = PutAllAway();
    for (Ref<Item> item : items_)  // a disc may also be dropped on the turntable
      if (item.NameContains("Disc")) item->finalRect.Encapsulate(Rect::Around(cd_.Position(), {3, 3}));
    co_await away;
    co_await FinishAfter(PlayDisc());
  }

  Sequence PlayDisc() {
    co_await CloseDrawers();
    cd_.Show();
    PlaySound("soundtrack");
    co_await cd_.RotateTo({.z = 720}, 3s, Ease::Linear).FullTurn();
  }
};
COMPONENT(CDPlayer);

}  // namespace
