// A kiosk is stocked. Each tap on the carton throws out a snack, a finger that stays there gets all, and the cans have
// to stand in their order.
#include "levels/storage/item_box.h"
#include "levels/storage/row_board.h"
#include "levels/toolkit/guide/guides.h"

namespace {

struct SnackStorage : RowBoard {
  Ref<ItemBox> snackBox_ = Child("SnackBox");
  Ref<Puppet> hamster_ = Child("Hamster");
  Lasting guide_;
  bool hasTapped_ = false;

  SnackStorage() : RowBoard(Rows::Sliding, "Single") {
    rightSound_ = "place_5";
    picker_->takesInPassing = picker_->avoidsButtons = false;
  }

  Sequence Play() override {
    LayOut();
    snackBox_->FillAtRandom(items_);
    snackBox_->LetPeep();
    co_await snackBox_->ComeIn(0.5s, Ease::Linear);
    if (!hasTapped_) guide_ = ShowTapGuide(object, snackBox_.Position());
    co_await Until([this] { return !snackBox_.IsShown(); });
    hamster_->Play("cheers");
    co_await AllInPlace();
    co_await FinishAfter(RealTime{0.1s});
  }

  void Touch(Node other, const Finger& finger) override {
    RowBoard::Touch(other, finger);
    if (other != snackBox_) return;
    EndGuide();
    Run(snackBox_->Pour(finger));
  }

  void EndGuide() {
    hasTapped_ = true;
    guide_.Stop();
  }

  void PickUp(Ref<Item> snack) override {
    if (snackBox_->GiveOut(snack)) EndGuide();
    RowBoard::PickUp(snack);
  }

  void Missed(Ref<Item> snack) override {
    if (!snackBox_->HearOfDrop(snack)) RowBoard::Missed(snack);
  }
};
COMPONENT(SnackStorage);

}  // namespace
