// Rain runs down the window. The player wipes it off with a finger, and the window opens on a rainbow.
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr Seconds fading = 0.65s;

struct CleanWindowsController : BaseController {
  Ref<RubbedLayer> rain_ = Child("Rain");
  Node painter_ = Child("Painter"), closed_ = Child("Closed"), open_ = Child("Open"), rainbow_ = Child("Rainbow");

  Sequence Play() override {
    Lasting guide = ShowFingerGuideView();
    co_await rain_->RubbedOff(0.1, {.after = 0.5s, .sound = "roll_paper", .lastSpecks = fading});
    painter_.Hide();
    SoundMgr::StopSoundPlayer();
    guide.Stop();
    co_await fading;
    rain_.Hide();
    co_await FinishAfter(OpenTheWindow());
  }

  Sequence OpenTheWindow() {
    co_await 0.3s;
    closed_.Hide();
    open_.Show();
    rainbow_.Show();
    co_await rainbow_.FadeTo(1, fading, Ease::Linear).From(0.f);
    co_await PlaySound("window_appear");
  }
};
COMPONENT(CleanWindowsController);

}  // namespace
