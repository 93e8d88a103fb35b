// The balloon has popped. The player can watch an ad to continue, and gives up by waiting for three seconds.
// Arguments: a callback to continue, and one to give up
#include "game/ads_play_controller.h"
#include "game/level_reports.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"

namespace {

constexpr int keepTime = 3;  // seconds to decide

struct DefendBallonFailedView : View {
  Node veil_ = Child("Veil"), body_ = Child("Body");
  Ref<Image> bar_ = Child("Bar");
  Ref<Text> count_ = Child("Count");
  Ref<Button> continue_ = Child("Continue"), giveUp_ = Child("GiveUp");
  Callback<> continueCallback_, giveUpCallback_;
  Sequence countdown_;
  Tween progressTween_;

  void Init(const ViewArguments& data) override {
    continueCallback_ = data.Get<Callback<>>(0);
    giveUpCallback_ = data.Get<Callback<>>(1);
    countdown_ = SetCountdownAnimator();
  }

  void Show() override {
    continue_->OnClick({this, &DefendBallonFailedView::OnBtnContinue});
    giveUp_->OnClick({this, &DefendBallonFailedView::OnBtnGiveUp});
    veil_.FadeTo(1, 0.3s).From(0.f).Delay(0.5s);  // delayed, so that the player first sees the balloon pop
    body_.ScaleTo(1, 0.35s, Ease::OutBack).From(0.f).Delay(0.6s);
    DisableButtonsFor(1s);
    AdsPlayController::ShowBannerToPlayers();
    LevelReports::Report("GameFailed");
  }

  Sequence SetCountdownAnimator() {
    count_->SetNumber(keepTime);
    co_await 1.3s;
    progressTween_ = bar_->FillTo(0, keepTime * 1s, Ease::Linear);
    for (int left = keepTime; left > 0; left--) {
      PlaySound("count_1", 1, true);
      count_->SetNumber(left);
      co_await 1s;
    }
    count_->SetNumber(0);
    OnBtnGiveUp();
  }

  Sequence OnBtnContinue() {
    if (!BeginLeaving()) co_return;
    countdown_.Stop();
    progressTween_.Stop();
    const bool isWatched = co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::RiseUp_Continue);
    CloseWith(isWatched ? continueCallback_ : giveUpCallback_);
  }

  void OnBtnGiveUp() {
    if (BeginLeaving()) CloseWith(giveUpCallback_);
  }

  void CloseWith(Callback<> outcome) {
    Close();
    outcome();
  }
};
COMPONENT(DefendBallonFailedView);

}  // namespace
