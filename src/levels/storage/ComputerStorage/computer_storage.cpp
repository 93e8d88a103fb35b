// The player tidies a desk. Pens drop into their mug, open objects close when they are picked up, and books and cacti
// have to stand in the right order.
#include "levels/storage/row_board.h"

namespace {

struct ComputerStorage : RowBoard {
  Node asleep_ = Child("ScreenAsleep");
  Ref<Item> keyboard_ = Child("Keyboard"), mouse_ = Child("Mouse");

  // Names of the items with a second image, which is shown while they are held or in their place
  std::vector<std::string> changeSpriteList_ = FromScene("changeSpriteList", std::vector<std::string>());

  ComputerStorage() : RowBoard(Rows::Sliding, "PerPos") {
    rightSound_ = "box_right";
    praisesAtDrop_ = false;  // for pens, the sound has to wait until they have dropped into the mug
    picker_->avoidsButtons = false;
  }

  Sequence Play() override {
    LayOut();
    for (Ref<Item> item : items_) item.SetLayer(Layer::Mid);  // in front of everything that was put away
    Run(WakeUp());
    co_await AllInPlace();
    co_await FinishAfter(RealTime{0.1s});
  }

  Sequence WakeUp() {
    co_await Until([this] { return keyboard_->isFinish && mouse_->isFinish; });
    asleep_.FadeTo(0, 0.6s);
  }

  void PickUp(Ref<Item> item) override {
    Wear(item, "_Hold");
    RowBoard::PickUp(item);
  }

  void Missed(Ref<Item> item) override {
    if (!item->place) Wear(item, "");
    RowBoard::Missed(item);
  }

  Sequence MoveToTarget(Ref<Item> item, Ref<Item> place) override {
    bool isPen = item.Parent().Name() == "Group" && !item.NameContains("Book") && !item.NameContains("Cactus");
    if (isPen) return DropInFrom(place->finalPos + Vec(0, 1.5), item, place);
    Praise();
    return RowBoard::MoveToTarget(item, place);
  }

  void Wear(Node item, const std::string& look) {
    if (std::ranges::find(changeSpriteList_, item.Name()) == changeSpriteList_.end()) return;
    item.SetSprite("Main/Sprite/Storage/ComputerStorage/" + item.Name() + look + ".png");
    item.Get<BoxCollider>()->SetSize(item.SpriteSize());
  }
};
COMPONENT(ComputerStorage);

}  // namespace
