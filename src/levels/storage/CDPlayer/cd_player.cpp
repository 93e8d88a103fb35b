// A CD player gets its parts and its discs. Once it is whole, it plays.
#include "levels/storage/drawer_board.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/gestures.h"

namespace {

struct CDPlayer : DrawerBoard {
  Node cd_ = Child("Static/CD");
  Ref<Puppet> party_ = Child("Party");

  Sequence Play() override {
    Ref<Drawer> drawer = Child("Static/Drawer");
    drawer->isOpen = true;
    AddDrawer('D', drawer, -5.13, -0.63);
    slideSound_ = "none";
    Sequence away = PutAllAway();
    for (Ref<Item> item : items_)  // who lays a disc onto the turntable has found the way, too
      if (item.NameContains("Disc")) item->finalRect.Encapsulate(Rect::Around(cd_.Position(), {3, 3}));
    co_await away;
    co_await FinishAfter(PlayDisc());
  }

  // The player may press the green key. If nobody does, it goes down by itself.
  Sequence PressPlay() {
    constexpr Vec greenKey{2.7, 2.4};
    Lasting hint = ShowTapGuide(object, greenKey);
    co_await Until(TappedOrAfter(2.5s));
    hint.Stop();
    PlaySound("push_button");
    co_await Child("Objects/Keys").ScaleTo(0.92, 0.1s).ThereAndBack();
  }

  Sequence Boom() {
    while (true) {
      for (const char* speaker : {"Speaker_PerPos_1", "Speaker_PerPos_2"})
        Child(speaker).ScaleTo(1.14, 0.12s).From(1.f).ThereAndBack();
      co_await 0.6s;
    }
  }

  Sequence PlayDisc() {
    co_await CloseDrawers();
    co_await PressPlay();
    cd_.Show();
    PlaySound("soundtrack");
    party_->Play("dances");
    Run(Boom());
    co_await cd_.RotateTo({.z = 720}, 3s, Ease::Linear).FullTurn();
  }
};
COMPONENT(CDPlayer);

}  // namespace
