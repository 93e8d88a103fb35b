// The cards, props and clock in front of the pile. In the main collection, InGameView shows the title, the clock and
// the back button instead.
#include "engine/messages.h"
#include "foundation/time_utils.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "puzzles/triple_match/event_name.h"
#include "puzzles/triple_match/hud.h"

using namespace TripleMatch;

void TripleMatchView::Init(const ViewArguments& data) {
  isMainCollection_ = data.Get<GameCategoryEnum>(0) == GameCategoryEnum::CalmoGame;
  for (Node part : std::initializer_list<Node>{back_, title_, clock_}) part.Show(!isMainCollection_);

  const auto level = data.Get<GameData::DataSource_LevelTable>(1);
  level_ = isMainCollection_ ? level.Level : GameController::CurrentLevelIndex();
  for (size_t i = 0; i < std::min(level.AimType.size(), level.AimNum.size()); i++)
    targets_.CreateCopy(card_).Add<TaskItem>()->Init(level.AimType[i], level.AimNum[i]);
}

void TripleMatchView::Show() {
  back_->OnClick({this, &TripleMatchView::OnBack});
  if (!GameController::IsTestGame()) title_->SetText(Translate("LEVEL _N_", GameController::CurrentLevelIndex()));
  banner_ = AdsPlayController::KeepBanner();
  CheckGuide();
}

void TripleMatchView::CheckGuide() {
  auto& hasShown = isMainCollection_ ? UserData::hasShowCalmoFirstLevelGuide : UserData::hasShowFirstLevelGuide;
  if (level_ != 1 || hasShown) return;
  hasShown = true;
  object.CreateFrom("GamePlayGuide");
  Send(EventName::UpdateGamePlayGuideEvent);
}

void TripleMatchView::UpdateDownTimeEvent(int seconds) {
  clockText_->SetText(QZCommon::TimeUtils::FormatSecondMMSS(seconds));
}

Sequence TripleMatchView::ShowFrozenEffect(Seconds time) {
  Ref<FrozenView> frost = object.CreateFrom("FrozenView").Add<FrozenView>();
  frost.SetOrder(-1);  // behind the cards and the buttons
  co_await frost->PlayAnim(time);
  frost.Destroy();
}

void TripleMatchView::AdjustForBanner(bool isActive) {
  constexpr float aboveBanner = 174;  // how far the props move up for the banner, in pixels; the tray moves as far
  props_.SetLocalPosition({.y = propsHome_ + (isActive ? aboveBanner : 0)});
}

void TripleMatchView::SetBackCallback(Callback<> showAction, Callback<> dismissAction) {
  showSettingViewCallback_ = std::move(showAction);
  closeSettingViewCallback_ = std::move(dismissAction);
}

void TripleMatchView::OnBack() {
  ViewController::ShowView("GameSettingView", false,
                           {Global::RemoteConfig().UseNewHomeView_v3, closeSettingViewCallback_});
  showSettingViewCallback_();
}
COMPONENT(TripleMatchView);
