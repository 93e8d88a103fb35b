#include "ui/second_chance_view.h"

#include "game/ads_play_controller.h"
#include "game/sound_mgr.h"
#include "services/event_logger.h"

void SecondChanceView::Show() {
  PopUpView::Show();
  DisableButtonsFor(0.7s);
  watch_->OnClick({this, &SecondChanceView::OnBtnAd});
  giveUp_->OnClick({this, &SecondChanceView::OnBtnClose});
}

Sequence SecondChanceView::OnBtnAd() {
  PlaySound("button");
  if (co_await AdsPlayController::StartPlayRewarded(place_)) BuyAfterWatchAds();
}

void SecondChanceView::OnBtnClose() {
  PlaySound("button");
  EventLogger::LogEvent(object.Name(), {{"choice", std::string("close")}});
  Answer(false);
}

void SecondChanceView::Answer(bool goesOn) {
  answer_ = goesOn;
  Run(Dismiss());
}

void SecondChanceView::Close() {
  PopUpView::Close();
  if (answer_) answered_(*answer_);
}
