// The player taps a kitten video, and many windows pop up. Each has to be closed by its cross before the video plays.
#include "game/level.h"
#include "services/vibration.h"

namespace {

struct CloseWindow : BaseController {
  Ref<BoxCollider> video_ = Child("Video");
  Node endAnim_ = Child("Video/EndAnim"), windowRoot_ = Child("WindowRoot");
  std::string endSprite_ = FromScene("endSprite");
  int closedWindowNum_ = 0;

  Sequence Play() override {
    EnableTouchInput();
    co_await Until([this] { return closedWindowNum_ == windowRoot_.ChildCount(); });
    DismissTouchInput();
    co_await FinishAfter(PlayTheVideo());
  }

  void HandleFingerDown(const Finger& finger) override {
    const std::vector<Ref<Collider>> hits = CollidersAt(finger.position);
    if (!finger.isAlone || hits.empty()) return;
    if (hits[0] == Node(video_)) Run(ShowWindows());
    else if (hits[0].Tag() == "HitObj") Run(Close(hits[0]));
  }

  Sequence ShowWindows() {
    video_->SetEnabled(false);
    DismissTouchInput();
    for (Node window : windowRoot_.Children()) {
      window.Show();
      PlaySound("cat_popup", 1, true);
      Vibration::VibratePeek();
      co_await window.ScaleTo(1, 0.2s).From(0.f);
    }
    EnableTouchInput({.restingOnColliders = true});
  }

  Sequence Close(Ref<Collider> cross) {
    cross->SetEnabled(false);  // otherwise a double tap would count this window twice
    PlaySound("window_up", 1, true);
    co_await cross.Parent().ScaleTo(0, 0.2s, Ease::InQuad);
    cross.Parent().Hide();
    closedWindowNum_++;
  }

  Sequence PlayTheVideo() {
    PlaySound("cat_1");
    video_.SetSprite(endSprite_);
    endAnim_.Show();
    co_await RealTime{2s};
  }
};
COMPONENT(CloseWindow);

}  // namespace
