// The balloon has popped. An ad mends it, or another one sets out; whoever lets the time run out has given up.
// Given: the callback that goes on, and the one that gives up
#include "game/ads_play_controller.h"
#include "game/level_reports.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"

namespace {

constexpr int lastCounts = 3;  // that are heard

struct DefendBallonFailedView : View {
  Node veil_ = Child("Veil"), body_ = Child("Body");
  Ref<Image> bar_ = Child("Bar");
  Ref<Text> count_ = Child("Count");
  Ref<Button> continue_ = Child("Continue"), replay_ = Child("Replay"), giveUp_ = Child("GiveUp");
  const int keepTime_ = FromScene("keepTime", 3);  // seconds
  Callback<> continueCallback_, giveUpCallback_;
  Sequence countdown_;
  Tween progressTween_;

  void Init(const Values& data) override {
    continueCallback_ = data.Get<Callback<>>(0);
    giveUpCallback_ = data.Get<Callback<>>(1);
    countdown_ = SetCountdownAnimator();
  }

  void Show() override {
    continue_->OnClick({this, &DefendBallonFailedView::OnBtnContinue});
    replay_->OnClick({this, &DefendBallonFailedView::OnBtnReplay});
    giveUp_->OnClick({this, &DefendBallonFailedView::OnBtnGiveUp});
    veil_.FadeTo(1, 0.3s).From(0.f).Delay(0.5s);  // first the player sees what has happened
    body_.ScaleTo(1, 0.35s, Ease::OutBack).From(0.f).Delay(0.6s);
    StayDeafFor(1s);
    AdsPlayController::ShowBannerToPlayers();
    LevelReports::Report("GameFailed");
  }

  Sequence SetCountdownAnimator() {
    count_->SetNumber(keepTime_);
    co_await 1.3s;
    progressTween_ = bar_->FillTo(0, keepTime_ * 1s, Ease::Linear);
    for (int left = keepTime_; left > 0; left--) {
      if (left <= lastCounts) PlaySound("count_1", 1, true);
      count_->SetNumber(left);
      co_await 1s;
    }
    count_->SetNumber(0);
    OnBtnGiveUp();
  }

  Sequence OnBtnContinue() {
    if (!Leave()) co_return;
    countdown_.Stop();
    progressTween_.Stop();
    const bool isWatched = co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::RiseUp_Continue);
    CloseWith(isWatched ? continueCallback_ : giveUpCallback_);
  }

  Sequence OnBtnReplay() {
    if (!Leave()) co_return;
    countdown_.Stop();
    progressTween_.Stop();
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::GameFailReplay,
                                                      AdsPlayController::Often::Always);
    GameController::DoReplayCurrentGame(true);
  }

  void OnBtnGiveUp() {
    if (Leave()) CloseWith(giveUpCallback_);
  }

  void CloseWith(Callback<> outcome) {
    Close();
    outcome();
  }
};
COMPONENT(DefendBallonFailedView);

}  // namespace
