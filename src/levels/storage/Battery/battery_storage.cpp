// The player puts batteries into a dark lighthouse, each into a slot of its kind. Thin batteries fit any thin slot, and
// can swap places.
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
