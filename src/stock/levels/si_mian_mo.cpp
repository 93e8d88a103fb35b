// One mask, to be peeled off. No level of the table has it yet.
#include "levels/toolkit/peel/flip.h"
#include "stock/levels/named_shapes.h"

namespace {

struct SiMianMoController : BaseController {
  Ref<FlipScript> mask_ = Child("Mask");
  std::optional<SvgShapeModel> heiTouSvgModel;  // its outline, once that is loaded

  Sequence Play() override {
    mask_->Speed = 2;
    co_await mask_->PeeledOff();
    co_await FinishAfter(0s);
  }

  void loadSvgShapeModel() { heiTouSvgModel = SvgHelper::loadSvgShapeModel("Main/Svg/mask.txt", "mask"); }
};
COMPONENT(SiMianMoController);

}  // namespace
