// Stickers are all over a fridge, or a suitcase. The player peels them off, one after another.
#include "levels/toolkit/peel/flip.h"
#include "ui/finger_guides.h"

namespace {

struct FridgeTearStickerController : BaseController {
  Ref<FlipStickerDragScript> stickers_ = Child("Stickers");

  Sequence Play() override {
    ShowGuide();
    co_await stickers_->PeeledOff();
    co_await FinishAfter(0s);
  }

  // Both pictures have a sticker there.
  void ShowGuide() {
    ViewController::ShowView("FixFingerGuide");
    if (Ref<FixFingerGuide> guide = ViewController::GetView<FixFingerGuide>("FixFingerGuide"))
      guide->UpdateFixFingerGuide(GuideStep::WhiteRightUpFingerGuide, {-5, 415});
  }
};
COMPONENT(FridgeTearStickerController);

}  // namespace
