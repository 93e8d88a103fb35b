// A level with a single face mask to peel off. It isn't in the level table.
#include "levels/toolkit/peel/flip.h"
#include "stock/levels/named_shapes.h"

namespace {

struct SiMianMoController : BaseController {
  Ref<FlipScript> mask_ = Child("Mask");
  std::optional<SvgShapeModel> heiTouSvgModel;  // the mask's outline; set by loadSvgShapeModel

  Sequence Play() override {
    mask_->Speed = 2;
    co_await mask_->PeeledOff();
    co_await FinishAfter(0s);
  }

  void loadSvgShapeModel() { heiTouSvgModel = SvgHelper::loadSvgShapeModel("Main/Svg/mask.txt", "mask"); }
};
COMPONENT(SiMianMoController);

}  // namespace
