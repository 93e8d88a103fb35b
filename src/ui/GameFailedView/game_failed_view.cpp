// A level is lost. The player tries it again, skips it, or plays something else.
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "ui/widgets/play_more_panel.h"

namespace {

struct GameFailedView : View {
  Ref<Button> home_ = Child("Home"), replay_ = Child("Replay"), skip_ = Child("Skip");
  Node body_ = Child("Body");
  float bodyAt_ = body_.LocalPosition().y;
  Ref<PlayMorePanel> playMore_ = Child("PlayMore");
  Lasting whenBannerChanges_ = Listen<bool>("ShowBanner", {this, &GameFailedView::AdjustForBanner});

  void Init(const Values&) override {
    SoundMgr::ClearOnPlayOver();
    SoundMgr::StopSound();
    playMore_->Init(home_);
  }

  void Show() override {
    PlaySound("lose");
    home_->OnClick({this, &GameFailedView::OnBtnBack});
    replay_->OnClick({this, &GameFailedView::OnBtnReplay});
    skip_->OnClick({this, &GameFailedView::OnBtnNext});
    AdjustForBanner(Global::IsBannerActive);
    body_.ScaleTo(1, 0.3s, Ease::OutBack).From(0.f);
    playMore_->ComeIn().Delay(1s);
    EventLogger::LogToAll("GameFailed", {{"gameType", GameController::CurrentCategory().Name},
                                         {"level", GameController::CurrentLevelIndex()},
                                         {"levelId", GameController::CurrentLevelId()}});
  }

  void AdjustForBanner(bool isActive) {
    playMore_->SetRaised(isActive ? 1 : 0);
    body_.SetLocalPosition({.y = bodyAt_ + (isActive ? 144 : 0)});
  }

  void UnLoadSelectWidget() { playMore_->UnLoadSelectWidget(); }

  // ---- Ways on

  void OnBtnBack() {
    if (Leave()) GameController::GoHome();
  }

  Sequence OnBtnReplay() {
    if (!Leave()) co_return;
    co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::GameFailReplay,
                                                      AdsPlayController::Often::Always);
    GameController::DoReplayCurrentGame(true);
  }

  void OnBtnNext() {
    if (!Leave()) return;
    GameController::OnGameCompleted();
    GameController::DoNextGame(true);
  }
};
COMPONENT(GameFailedView);

}  // namespace
