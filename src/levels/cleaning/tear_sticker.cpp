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

  // In both pictures the hand takes a sticker by its lower corner.
  void ShowGuide() {
    ViewController::ShowView("FixFingerGuide");
    if (Ref<FixFingerGuide> guide = ViewController::GetView<FixFingerGuide>("FixFingerGuide"))
      guide->UpdateFixFingerGuide(GuideStep::WhiteRightUpFingerGuide, {-100, 300});
  }
};
COMPONENT(FridgeTearStickerController);

}  // namespace
