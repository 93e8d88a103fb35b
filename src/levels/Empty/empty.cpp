// The player taps the pot on the table, and wins.
#include "game/level.h"

namespace {

struct EmptyController : BaseController {
  Node pot_ = Child("Pot");
  Ref<Particles> stars_ = Child("Stars");

  Sequence Play() override {
    co_await Tapped(pot_);
    PlaySound("put_right");
    stars_->Play();
    co_await FinishAfter(pot_.ScaleTo(1.1, 0.3s).ThereAndBack());
  }
};
COMPONENT(EmptyController);

}  // namespace
