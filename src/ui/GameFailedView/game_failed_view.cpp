// A level is lost. The player tries it again, skips it, or plays something else.
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "ui/widgets/category_list.h"

namespace {

struct GameFailedView : View {
  Ref<Button> home_ = Child("Home"), replay_ = Child("Replay"), skip_ = Child("Skip"), up_ = Child("Up");
  Node body_ = Child("Body"), playMore_ = Child("PlayMore");
  Ref<Widget> panel_ = Child("Panel");  // a finger on it doesn't touch what it covers
  Ref<GameCategoryListWidget> categories_ = Child("Categories");
  bool isPanelUp_ = false;  // all categories are to be seen, and not only the first ones
  Lasting whenBannerChanges_ = Listen<bool>("ShowBanner", {this, [this](bool) { MovePanel(0.3s); }});

  void Init(const Values&) override {
    SoundMgr::ClearOnPlayOver();
    SoundMgr::StopSound();
    categories_->Init({this, &GameFailedView::PlayMore});
  }

  void Show() override {
    PlaySound("lose");
    home_->OnClick({this, &GameFailedView::OnBtnBack});
    replay_->OnClick({this, &GameFailedView::OnBtnReplay});
    skip_->OnClick({this, &GameFailedView::OnBtnNext});
    up_->OnClick({this, &GameFailedView::OnBtnUpAndDown});
    Run(ComeIn());
    EventLogger::LogToAll("GameFailed", {{"gameType", GameController::CurrentCategory().Name},
                                         {"level", GameController::CurrentLevelIndex()},
                                         {"levelId", GameController::CurrentLevelId()}});
  }

  Sequence ComeIn() {
    body_.ScaleTo(1, 0.3s, Ease::OutBack).From(0.f);
    playMore_.SetLocalPosition({.y = below});
    co_await 1s;
    MovePanel(0.57s);
  }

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

  void PlayMore(GameData::GameCategory category) {
    if (!Leave()) return;
    GameController::gameFromWhere = GameController::GameWhere::playMore;
    GameController::EnterGame(category);
  }

  // ---- The panel with other games

  static constexpr float below = -1400, low = -512, high = 890;  // from the middle of the screen

  void OnBtnUpAndDown() {
    isPanelUp_ = !isPanelUp_;
    MovePanel(0.5s);
    up_.Child("Arrow").RotateTo({.z = isPanelUp_ ? 180.f : 0.f}, 0.5s);
    if (!isPanelUp_) return;
    EventLogger::LogToAll("ShowLevelList", {{"where", "playMore"},
                                            {"levelId", GameController::CurrentLevelId()},
                                            {"gameType", GameController::CurrentCategory().Name}});
  }

  void MovePanel(Seconds time) {
    float banner = isPanelUp_ ? 0 : AdsPlayController::BannerHeight();
    playMore_.LocalMoveTo({.y = isPanelUp_ ? high : low + banner}, time, Ease::InOutQuad);
  }
};
COMPONENT(GameFailedView);

}  // namespace
