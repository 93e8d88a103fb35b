// Small screens that ask one thing each: a rating, a little more time, the volume.
#include "foundation/engine_main_thread_dispatcher.h"
#include "foundation/str.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "services/google_review_manager.h"

namespace {

void Report(std::string event, std::string choice) {  // in the next frame
  EngineMainThreadDispatcher::Enqueue([=] { EventLogger::LogEvent(event, {{"choice", choice}}); }, false);
}

// ---- Does the player like the game? Given: what to do when it closes

struct RateDialog : PopUpView {
  Node normalPanel_ = Child("NormalPanel"), starPanel_ = Child("ADPanel");
  Ref<Button> rate_ = Child("Rate"), cancel_ = Child("Cancel");
  std::vector<Ref<Button>> stars_{Child("Star1"), Child("Star2"), Child("Star3"), Child("Star4"), Child("Star5")};
  int starCount_ = 0;
  Callback<> closed_;

  void Init(const Values& data) override { closed_ = data.Get<Callback<>>(0); }

  void Show() override {
    PopUpView::Show();
    object.SetLayer(Layer::Top);
    UserData::HasShownRate = true;
    rate_->OnClick({this, &RateDialog::OnConfirm});
    cancel_->OnClick({this, &RateDialog::OnCancel});
    if (!Global::IsADUser()) return;
    normalPanel_.Hide();
    starPanel_.Show();
    rate_->SetInteractive(!Global::ENGINE_IPHONE);
    for (int i = 0; i < int(stars_.size()); i++) stars_[i]->OnClick({this, [this, i] { OnStarButtonClick(i + 1); }});
  }

  void OnStarButtonClick(int count) {
    starCount_ = count;
    for (int i = 0; i < int(stars_.size()); i++) stars_[i].Child("Light").Show(i < count);
    rate_->SetInteractive(true);
  }

  void OnConfirm() {
    if (starCount_ == 5 || !Global::IsADUser() || Global::ENGINE_ANDROID) {
      Report("RatingPopupsChoice", "rate");
      GoogleReviewManager::Instance()->AskRatings();
    }
    Run(Dismiss());
  }

  void OnCancel() {
    Report("RatingPopupsChoice", "noThanks");
    Run(Dismiss());
  }

  void Close() override {
    PopUpView::Close();
    closed_();
  }
};
COMPONENT(RateDialog);

// ---- The time is up, but an ad brings a little more. Given: so many seconds; who hears whether the player has them

struct TimeUpView : PopUpView {
  Ref<Text> seconds_ = Child("Seconds"), promise_ = Child("Promise");
  Ref<Button> watch_ = Child("Watch"), giveUp_ = Child("GiveUp");
  Callback<bool> answered_;
  std::optional<bool> answer_;  // none: it was closed from outside, and nobody wants to hear of it

  void Init(const Values& data) override {
    std::string timeCount = std::to_string(data.Get<int>(0));
    answered_ = data.Get<Callback<bool>>(1);
    seconds_->SetText("+" + timeCount + "s");
    promise_->SetText(Str::Replace({"_N_"}, timeCount, Translate("Get _N_s to keep playing")));
    watch_->OnClick({this, &TimeUpView::OnBtnAd});
    giveUp_->OnClick({this, &TimeUpView::OnBtnClose});
  }

  Sequence OnBtnAd() {
    PlaySound("button");
    if (co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::Level_Time_Up)) BuyAfterWatchAds();
  }

  void BuyAfterWatchAds() { Answer(true); }

  void OnBtnClose() {
    PlaySound("button");
    EventLogger::LogEvent("TimeUpView", {{"choice", std::string("close")}});
    Answer(false);
  }

  void Answer(bool hasMoreTime) {
    answer_ = hasMoreTime;
    Run(Dismiss());
  }

  void Close() override {
    PopUpView::Close();
    if (answer_) answered_(*answer_);
  }
};
COMPONENT(TimeUpView);

// ---- The device is muted, and our sounds are lovely

struct CheckMutedView : PopUpView {
  Ref<Button> ok_ = Child("OK"), cancel_ = Child("Cancel");

  void Show() override {
    PopUpView::Show();
    object.SetLayer(Layer::Tool);
    object.SetOrder(150);
    ok_->OnClick({this, &CheckMutedView::OnOKButtonClick});
    cancel_->OnClick({this, &CheckMutedView::OnCancelButtonClick});
  }

  void OnOKButtonClick() { Choose("ok"); }
  void OnCancelButtonClick() { Choose("close"); }
  void Choose(std::string choice) {
    Report("CheckMuted", choice);
    Run(Dismiss());
  }
};
COMPONENT(CheckMutedView);

}  // namespace
