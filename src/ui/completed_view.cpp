#include "ui/completed_view.h"

#include "game/ads_play_controller.h"
#include "game/level_reports.h"
#include "game/level_table.h"
#include "game/services.h"
#include "game/sound_mgr.h"

void CompletedView::Init(const ViewArguments&) {
  SoundMgr::StopSound();
  const std::string sound = LevelTable::CategorySettings(GameController::CurrentGameCategory()).winSound;
  if (!sound.empty()) PlaySound(SoundName::Named(sound));
}

void CompletedView::Show() {
  replay_->OnClick({this, &CompletedView::OnBtnReplay});
  home_->OnClick({this, &CompletedView::OnBtnBack});
  if (freezeAt_ < 0s) Run(PlayAnim());
  else PlayAnim(freezeAt_);
  banner_ = AdsPlayController::KeepBanner({this, &CompletedView::AdjustForBanner});
}

// ---- Entrance animation

Sequence CompletedView::PlayAnim() {
  isComingIn_ = true;
  co_await CreateAnim();
  isComingIn_ = false;
}

void CompletedView::PlayAnim(Seconds time) { CreateAnim().PauseAt(time); }

Timeline CompletedView::CreateAnim() {
  Timeline show(this);
  Pop(show, next_, 1s, 0.45s, 0.3s);
  AddToEntrance(show);
  return show;
}

void CompletedView::Pop(Timeline& show, Node node, Seconds at, Seconds grow, Seconds settle) {
  Vec size = node.Scale();
  show.Insert(at, node.ScaleTo(size * 1.1f, grow).From(0.f));
  show.Insert(at + grow, node.ScaleTo(size, settle));
}

void CompletedView::Praise(Timeline& show, Seconds rise, Seconds fall) {
  constexpr Seconds at = 0.58s, there = 0.25s, back = 0.33s;
  Vec size = like_.Scale(), place = like_.LocalPosition();
  like_.SetScale(size * 0.8f);
  show.Insert(at, like_.FadeTo(1, there).From(0.f));
  show.Insert(at, like_.ScaleTo(size * 1.5f, there)).Insert(at + there, like_.ScaleTo(size, back));
  show.Insert(at, like_.RotateTo({.z = 7}, there)).Insert(at + there, like_.RotateTo({.z = 0}, back));
  show.Insert(at, like_.LocalMoveTo({.y = place.y + 25}, rise));
  show.Insert(at + rise, like_.LocalMoveTo({.y = place.y}, fall));
}

// ---- The banner

Sequence CompletedView::AdjustForBanner(bool isActive) {
  if (std::exchange(isBannerActive_, isActive) == isActive) co_return;
  co_await Until{[this] { return !isComingIn_; }};
  if (isActive != isBannerActive_) co_return;  // the banner has changed again meanwhile
  auto raise = [this](float fraction) { RaiseForBanner(fraction - std::exchange(raised_, fraction)); };
  Change(this, [this] { return raised_; }, isActive ? 1.f : 0.f, 0.3s, raise);
}

// ---- Buttons

void CompletedView::CheckRate() {
  bool isMain = GameController::CurrentGameCategory() == GameCategoryEnum::CalmoGame;
  bool isTime = GameController::CurrentLevelIndex() >= Global::RemoteConfig().RateShowingLevel;
  if (!isMain || !isTime || IsLeaving() || UserData::HasShownRate) return;
  UserData::HasShownRate = true;
  ViewController::ShowView("RateDialog");
}

NextAd::When CompletedView::DecideNextAd() {
  if (std::exchange(isNextAdChosen_, true)) return NextAd::Never;
  using namespace GameController;
  WonLevel won{.category = CurrentGameCategory(),
               .number = CurrentLevelIndex(),
               .playAdWhenNext = CurrentCalmoLevel().playAdWhenNext,
               .seconds = int(GetCurrentTimeMillis() - StartGameTimestamp()),
               .lastLevelWithAd = LastLevelPlayAds};
  NextAd ad = ChooseNextAd(won, Global::RemoteConfig());
  if (ad.isCounted) LastLevelPlayAds = won.number;
  return ad.when;
}

Sequence CompletedView::PlayNextAd(NextAd::When when) {
  if (when == NextAd::Never) co_return;
  using AdsPlayController::AdFrequency;
  co_await AdsPlayController::StartPlayInterstitial(
      INTERSTITIAL_PLACE::FinishViewNext, when == NextAd::Always ? AdFrequency::Always : AdFrequency::WhenItIsTime);
}

Sequence CompletedView::OnBtnReplay() {
  if (!CanGoOn() || !BeginLeaving()) co_return;
  co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::FinishViewReplay);
  LevelReports::Report("ReplayGame");
  GameController::DoReplayCurrentGame();
}

void CompletedView::OnBtnBack() {
  if (BeginLeaving()) GameController::GoHome();
}
