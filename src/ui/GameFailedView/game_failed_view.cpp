// A level is lost. The player tries it again, skips it, or plays something else.
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "ui/widgets/category_list.h"

struct GameFailedView : View {
  Ref<Button> btnHome_ = Child("Home"), btnReplay_ = Child("Replay"), btnSkipCalmo_ = Child("Skip"),
              btnUp_ = Child("Up");
  Node transRoot_ = Child("Body"), transBottom_ = Child("PlayMore");
  Ref<Widget> transBottomBg_ = Child("Panel");  // a finger on it doesn't touch what it covers
  Ref<GameCategoryListWidget> gameCategoryListWidget = Child("Categories");
  bool isCategoryPop = false;  // all categories are to be seen, and not only the first ones
  Lasting whenBannerChanges = Listen<bool>("ShowBanner", {this, [this](bool) { MovePanel(0.3s); }});

  void Init(const Values&) override {
    SoundMgr::ClearOnPlayOver();
    SoundMgr::StopSound();
    gameCategoryListWidget->Init({this, &GameFailedView::PlayMore});
  }

  void Show() override {
    PlaySound("lose");
    object.Add<Group>()->TakeAllTouches();
    btnHome_->OnClick({this, &GameFailedView::OnBtnBack});
    btnReplay_->OnClick({this, &GameFailedView::OnBtnReplay});
    btnSkipCalmo_->OnClick({this, &GameFailedView::OnBtnNext});
    btnUp_->OnClick({this, &GameFailedView::OnBtnUpAndDown});
    Run(ComeIn());
    EventLogger::LogToAll("GameFailed", {{"gameType", GameController::CurrentCategory().Name},
                                         {"level", GameController::CurrentLevelIndex()},
                                         {"levelId", GameController::CurrentLevelId()}});
  }

  Sequence ComeIn() {
    transRoot_.ScaleTo(1, 0.3s, Ease::OutBack).From(0.f);
    transBottom_.SetLocalPosition({.y = below});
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
    isCategoryPop = !isCategoryPop;
    MovePanel(0.5s);
    btnUp_.Child("Arrow").RotateTo({.z = isCategoryPop ? 180.f : 0.f}, 0.5s);
    if (!isCategoryPop) return;
    EventLogger::LogToAll("ShowLevelList", {{"where", "playMore"},
                                            {"levelId", GameController::CurrentLevelId()},
                                            {"gameType", GameController::CurrentCategory().Name}});
  }

  void MovePanel(Seconds time) {
    float banner = isCategoryPop ? 0 : AdsPlayController::BannerHeight();
    transBottom_.LocalMoveTo({.y = isCategoryPop ? high : low + banner}, time, Ease::InOutQuad);
  }
};
COMPONENT(GameFailedView);
