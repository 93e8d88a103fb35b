// The time is up, but an ad brings a little more. Given: so many seconds; who hears whether the player has them
#include "foundation/str.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"

namespace {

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

}  // namespace
