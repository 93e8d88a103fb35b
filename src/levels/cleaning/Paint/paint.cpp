// The player paints over a canvas with a finger, and then peels off its strips of tape, which leaves a picture of
// birches. Then the picture gets a frame.
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

// A strip of tape. It fades out as a whole when it comes off, and makes no sound when it springs back.
struct Tape : FlipStickerScript {
  Tape() {
    OnRelease({this, [this](bool comesOff) {
                 if (!comesOff) return;
                 PlaySound("sticker_2");
                 object.FadeTo(0, 0.5s, Ease::Linear);
               }});
  }
};
COMPONENT(Tape);

struct PaintController : BaseController {
  Ref<RubbedLayer> wash_ = Child("Wash");
  Ref<FlipStickerDragScript> tapes_ = Child("Tapes");
  Node painter_ = Child("Painter"), result_ = Child("Result"), border_ = Child("Border");
  Awaitable guideTimer_;

  Sequence Play() override {
    for (Ref<Tape> tape : tapes_.All<Tape>()) tape->Init(5 + 5 * tape.Index());
    co_await PaintTheCanvas();
    ShowThePicture();
    Lasting guide = ShowFingerGuideView(GuideStep::WhiteRightUpFingerGuide);
    // Wait until no finger moves: the stroke that has finished the painting must not also peel a tape.
    co_await Until([] { return std::ranges::all_of(Fingers(), &Finger::isResting); });
    co_await tapes_->PeeledOff();
    border_.Show();
    co_await FinishAfter(border_.ScaleTo(1, 0.7s).From(4.f));
  }

  Sequence PaintTheCanvas() {
    EnableTouchInput();
    ShowGuideView();
    co_await wash_->RubbedIn(0.9, {.sound = "roll_paper"});
    DismissTouchInput();
    HideGuideView();
    painter_.Hide();
  }

  void ShowThePicture() const {
    wash_.Hide();
    result_.SetSprite("Paint/Birches");
    for (Node tape : tapes_.Children()) tape.SetSprite("Paint/Painted" + tape.Name());
  }

  static void ShowGuideView() { ViewController::ShowView("GraffitiGesture"); }

  void HideGuideView() const {
    guideTimer_.Stop();
    ViewController::CloseView("GraffitiGesture");
  }

  void HandleFingerDown(const Finger&) override { HideGuideView(); }

  void HandleFingerUp(const Finger& finger) override {
    guideTimer_.Stop();
    if (finger.isLifted) guideTimer_ = After(3s, [] { ShowGuideView(); });
  }
};
COMPONENT(PaintController);

}  // namespace
