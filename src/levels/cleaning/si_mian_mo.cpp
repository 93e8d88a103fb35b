// One mask, to be peeled off. No level of the table has it yet.
#include "levels/toolkit/peel/flip.h"

namespace {

struct SiMianMoController : BaseController {
  Ref<FlipScript> mask_ = Child("Mask");

  Sequence Play() override {
    mask_->Speed = 2;
    co_await mask_->PeeledOff();
    co_await FinishAfter(0s);
  }
};
COMPONENT(SiMianMoController);

}  // namespace
