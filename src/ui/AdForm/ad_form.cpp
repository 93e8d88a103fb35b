// A placeholder for ads on the desktop. It closes after three seconds, and then pays the reward, if there is one.
#include "game/view.h"
#include "services/ad_unit.h"

namespace {

struct AdForm : PopUpView {
  Node bubble_ = Child("Bubble");
  Ref<Text> count_ = Child("Count");
  PendingAnswer<AdResult> result_;
  AdEvents events_;
  bool isWatched_ = false;
  std::vector<Node> below_;  // the cards of the popups behind the ad, hidden while it is shown

  void Init(const ViewArguments& data) override {
    result_ = data.Get<PendingAnswer<AdResult>>(0);
    events_ = data.Get<AdEvents>(1);
  }

  void Show() override {
    PopUpView::Show();
    bubble_.ScaleTo(1.3, 1.5s, Ease::InOutSine).ThereAndBack(Looping);
    for (Node screen : Scene().Child("Views/Normal").Children()) {
      const Node body = screen.Child("Body");
      if (body && screen.Child("Veil")) below_.push_back(body);
    }
    for (Node body : below_) body.FadeTo(0, 0.2s);
    Run(CountDown());
  }

  Sequence CountDown() {
    for (int left = 3; left > 0; left--) {
      count_->SetNumber(left);
      co_await 1s;
    }
    isWatched_ = !IsLeaving();  // false if the player has already closed the ad
    co_await Dismiss();
  }

  void Close() override {
    PopUpView::Close();
    for (Node body : below_)
      // After a watched ad, waits before the cards reappear, since most of these popups close then.
      if (body) body.FadeTo(1, 0.2s).Delay(isWatched_ ? 0.35s : 0s);
    if (isWatched_) events_.rewarded({});
    result_.Give({});
  }
};
COMPONENT(AdForm);

}  // namespace
