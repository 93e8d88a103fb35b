// A level is lost. The player tries it again, skips it, or plays something else.
#include "engine/messages.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/view.h"
#include "services/event_logger.h"
#include "ui/widgets/category_list.h"
#include "ui/widgets/select_widgets.h"

namespace {

struct GameFailedView : View {
  Ref<Button> home_ = Child("Home"), replay_ = Child("Replay"), skip_ = Child("Skip"), up_ = Child("Up");
  Node body_ = Child("Body"), playMore_ = Child("PlayMore");
  Ref<Widget> panel_ = Child("Panel");                            // a finger on it doesn't touch what it covers
  Ref<FinishViewSelectTypeWidget> strip_ = Child("Strip");        // the categories while the panel is low,
  Ref<GameCategoryListWidget> categories_ = Child("Categories");  // and when it is up
  bool isPanelUp_ = false;
  Awaitable backToStrip_;
  Lasting whenBannerChanges_ = Listen<bool>("ShowBanner", {this, [this](bool) { MovePanel(0.3s); }});

  void Init(const Values&) override {
    SoundMgr::ClearOnPlayOver();
    SoundMgr::StopSound();
    SetSelectData("Choose a Data", GameData::categoryList(), {this, &GameFailedView::OnSelect}, false);
    categories_->Init({this, &GameFailedView::PlayMore});
    categories_.Hide();
  }

  template <class T>
  void SetSelectData(std::string_view title, const std::vector<T>& items, Callback<Selectable> onSelect,
                     bool autoSelectFirst, bool randomPosX = false, bool isNaviFree = false) {
    strip_->SetSelectData(title, items, std::move(onSelect), autoSelectFirst, randomPosX, isNaviFree);
    strip_->Load();
  }
  void UnLoadSelectWidget() { strip_->UnLoad(); }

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

  void OnSelect(Selectable chosen) { PlayMore(dynamic_cast<const GameData::GameCategory&>(*chosen)); }

  void PlayMore(GameData::GameCategory category) {
    if (!UserData::GetGameCategoryUnlock(category.categoryId) || !Leave()) return;
    GameController::gameFromWhere = GameController::GameWhere::playMore;
    GameController::EnterGame(category);
  }

  // ---- The panel with other games

  static constexpr float below = -1400, low = -512, high = 890;  // from the middle of the screen

  void OnBtnUpAndDown() {
    isPanelUp_ = !isPanelUp_;
    MovePanel(0.5s);
    up_.Child("Arrow").RotateTo({.z = isPanelUp_ ? 180.f : 0.f}, 0.5s);
    backToStrip_.Stop();
    if (!isPanelUp_) {
      backToStrip_ = After(0.5s, [this] { ShowAll(false); });
      return;
    }
    ShowAll(true);
    EventLogger::LogToAll("ShowLevelList", {{"where", "playMore"},
                                            {"levelId", GameController::CurrentLevelId()},
                                            {"gameType", GameController::CurrentCategory().Name}});
  }

  void ShowAll(bool isShown) {
    categories_.Show(isShown);
    strip_.Show(!isShown);
    Node shown = isShown ? Node(categories_) : Node(strip_);
    shown.FadeTo(1, 0.15s).From(0.f);
  }

  void MovePanel(Seconds time) {
    float banner = isPanelUp_ ? 0 : AdsPlayController::BannerHeight();
    playMore_.LocalMoveTo({.y = isPanelUp_ ? high : low + banner}, time, Ease::InOutQuad);
  }
};
COMPONENT(GameFailedView);

}  // namespace
