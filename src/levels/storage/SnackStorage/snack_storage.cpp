// The player fills a kiosk. Each tap on a carton throws out a snack, and the cans have to stand in the right order.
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
    hasTapped_ = true;
    guide_.Stop();
    Run(snackBox_->Tap());
  }
};
COMPONENT(SnackStorage);

}  // namespace
