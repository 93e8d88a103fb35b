// The player peels the stickers off a fridge, or off a suitcase.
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

  // Shows a hand at the lower corner of a sticker. The same position suits the fridge and the suitcase.
  void ShowGuide() {
    ViewController::ShowView("FixFingerGuide");
    if (Ref<FixFingerGuide> guide = ViewController::GetView<FixFingerGuide>("FixFingerGuide"))
      guide->UpdateFixFingerGuide(GuideStep::WhiteRightUpFingerGuide, {-100, 300});
  }
};
COMPONENT(FridgeTearStickerController);

}  // namespace
