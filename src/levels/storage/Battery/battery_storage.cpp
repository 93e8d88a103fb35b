// A lighthouse has gone out. Each battery goes into a slot of its kind, and the thin ones may change places.
#include "levels/storage/row_board.h"

namespace {

struct BatteryStorage : RowBoard {
  Ref<Puppet> lamp_ = Child("Lamp"), crab_ = Child("Crab");

  BatteryStorage() : RowBoard(Rows::AnyOrder, "Single") {
    rightSound_ = "battery_right";
    picker_->avoidsButtons = false;
  }

  Sequence Play() override {
    co_await PutAllAway();
    crab_->Play("cheers");
    lamp_->Play("wakes");
    co_await FinishAfter(0s);
  }
};
COMPONENT(BatteryStorage);

}  // namespace
