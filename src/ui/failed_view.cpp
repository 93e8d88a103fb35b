#include "ui/failed_view.h"

#include "game/ads_play_controller.h"
#include "game/level_reports.h"
#include "game/services.h"
#include "game/sound_mgr.h"

void FailedView::Init(const ViewArguments&) {
  SoundMgr::StopSound();
  playMore_->Init(home_);
}

void FailedView::Show() {
  PlaySound("lose");
  home_->OnClick({this, &FailedView::OnBtnBack});
  replay_->OnClick({this, &FailedView::OnBtnReplay});
  skip_->OnClick({this, &FailedView::OnBtnNext});
  banner_ = Global::FollowBanner({this, &FailedView::AdjustForBanner});
  DisableButtonsFor(0.7s);
  body_.ScaleTo(1, 0.3s, Ease::OutBack).From(0.f);
  playMore_->ComeIn().Delay(untilMoreGames_);
  LevelReports::Report("GameFailed");
}

void FailedView::AdjustForBanner(bool isActive) {
  playMore_->SetRaised(isActive ? 1 : 0);
  body_.SetLocalPosition({.y = bodyAt_ + (isActive ? 144 : 0)});
}

// ---- Buttons

void FailedView::OnBtnBack() {
  if (BeginLeaving()) GameController::GoHome();
}

Sequence FailedView::OnBtnReplay() {
  if (!BeginLeaving()) co_return;
  co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::GameFailReplay,
                                                    AdsPlayController::AdFrequency::Always);
  GameController::DoReplayCurrentGame(true);
}

void FailedView::OnBtnNext() {
  if (!BeginLeaving()) return;
  GameController::OnGameCompleted();
  GameController::DoNextGame(true);
}
