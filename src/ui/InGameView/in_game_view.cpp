#include "ui/InGameView/in_game_view.h"

#include "engine/messages.h"
#include "engine/time.h"
#include "game/ads_play_controller.h"

void InGameView::Show() {
  back_->OnClick({this, &InGameView::OnBack});
  album_->OnClick({this, &InGameView::OnAlbum});
  hint_->OnClick({this, &InGameView::OnBtnHint});
  skip_->OnClick({this, &InGameView::OnBtnSkipLevel});
  tip->OnClick([] { Send("Dot_Tip"); });
  if (!GameController::IsTestGame()) title_->SetText(Translate("LEVEL _N_", GameController::CurrentLevelIndex()));
  camera_.Show(Global::OpenScreenShot());
  camera_->OnClick([] { GameController::TestScreenShot(); });
  if (!GameData::IsNoBannerLevel(GameController::CurrentCategoryId(), GameController::CurrentLevelId()))
    banner_ = AdsPlayController::KeepBanner();
}

void InGameView::Hide(std::string topViewName) {
  StopCalmoCountdown();
  View::Hide(topViewName);
}

// ---- Title, settings and skip

void InGameView::SetBackCallback(Callback<> showAction, Callback<> dismissAction) {
  onSettingsOpen_ = std::move(showAction);
  onSettingsClosed_ = std::move(dismissAction);
}

void InGameView::OnBack() {
  ViewController::ShowView("GameSettingView", false, {Global::RemoteConfig().UseNewHomeView_v3, onSettingsClosed_});
  onSettingsOpen_();
}

void InGameView::ShowSkipLevelBtn(bool isCalmo, bool isShow) {
  if (isCalmo) skip_.Show(isShow);
}

Sequence InGameView::OnBtnSkipLevel() {
  const bool isWatched = co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::SKIP_LEVEL);
  if (isWatched && !IsHide()) onSkip_();  // not if the level was won during the ad
}

// ---- The hint

void InGameView::ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory& category, const std::string& levelId,
                                                   Callback<> callback, bool isRightPos) {
  ShowHint(std::move(callback), !UserData::GetCategoryLevelHinted(category.categoryId, levelId), isRightPos);
}

void InGameView::ShowHintBtnNoSaved(Callback<> callback, bool isRightPos) {
  isHintAlwaysPaid_ = true;
  ShowHint(std::move(callback), true, isRightPos);
}

void InGameView::ShowHint(Callback<> callback, bool isPaid, bool isRightPos) {
  onHint_ = std::move(callback);
  if (isRightPos) hint_.SetLocalPosition(skip_.LocalPosition());
  hint_.Show();
  hint_.Child("Video").Show(isPaid);
}

Sequence InGameView::OnBtnHint() {
  const std::string category = GameController::CurrentCategoryId(), level = GameController::CurrentLevelId();
  if (isHintAlwaysPaid_ || !UserData::GetCategoryLevelHinted(category, level)) {
    if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::Calmo_Hint)) co_return;
    if (!isHintAlwaysPaid_) {
      UserData::SetCategoryLevelHinted(category, level);
      hint_.Child("Video").Hide();
    }
  }
  GameController::curLevelUseHintsCount++;
  if (!IsHide()) onHint_();  // not if the level was won during the ad
}

// ---- The time limit

namespace {

// Both factors may come from a server, so the result is limited to a sensible range.
int SecondsOfLevel(float ratio) {
  constexpr float aDay = 24 * 60 * 60;
  float seconds = GameController::CurrentCalmoLevel().levelTime.count() * ratio;
  return seconds > 0 ? int(std::min(seconds, aDay)) : 0;
}

}  // namespace

void InGameView::StartCalmoCountdownAction() {
  clock->Begin(SecondsOfLevel(Global::RemoteConfig().LevelTimeRatio), {this, &InGameView::WhenTimeIsUp});
  StartCalmoCountdown();
}

void InGameView::StartCalmoCountdown() {
  if (object.IsShown()) clock->GoOn();
}

void InGameView::WhenTimeIsUp() {
  int revive = SecondsOfLevel(Global::RemoteConfig().ReviveTimeRatio);
  Callback<bool> goOn{this, [this, revive](bool isRevived) { isRevived ? Revive(revive) : Fail(); }};
  ViewController::CloseView("HintView");  // an open hint picture would cover the next screen
  ViewController::ShowView("TimeUpView", false, {revive, goOn});
}

void InGameView::Revive(int seconds) {
  clock->SetSeconds(seconds);
  StartCalmoCountdown();
}

void InGameView::Fail() {
  Close();
  ViewController::ShowView("GameFailedView");
}

// ---- Tools

void InGameView::ShowReplayNutBtn(bool isShow, bool isRightPos) {
  if (isRightPos) upperReplay.SetLocalPosition(skip_.LocalPosition());
  upperReplay.Show(isShow);
}

void InGameView::SetReplayBtnCallback(Callback<> callback) {
  replay->OnClick(callback);
  upperReplay->OnClick(std::move(callback));
}

void InGameView::SwapUndoAndReplayPosition() {
  int place = undo.Index();
  undo.SetIndex(replay.Index());
  replay.SetIndex(place);
}

void InGameView::ShowHammerBtnAction(bool isShow) {
  SetHammerBtnEnable(UserData::HasUnlockTapAwayHammer);
  hammer.Show(isShow);
}

void InGameView::ShowBombBtnAction(bool isShow) {
  SetBombBtnEnable(UserData::HasUnlockTapAwayBomb);
  bomb.Show(isShow);
}

void InGameView::ShowHammerOrBombTxt(bool isShow, bool isHammer) {
  prompt->Say(Translate(isHammer ? "Tap a tile to place a hammer" : "Tap a tile to place a bomb"));
  prompt.Show(isShow);
}

void InGameView::SetTapAwayRemainingSteps(int remainingSteps) {
  using namespace LocalizationManager;
  // In French, 0 is singular, too.
  const bool isSingular = remainingSteps == 1 || (remainingSteps == 0 && customLanguage == CustomLanguage::French);
  moves->Say(Translate(isSingular ? "_N_ Move" : "_N_ Moves", remainingSteps));
  moves->SetColor(remainingSteps < 4 ? "#EF4D5C" : "#B97573");
}

// ---- Progress and score

void InGameView::ShowPopBalloonUI(float progress) {
  goal.Show();
  goal->SetProgress(progress);
}

void InGameView::ShowDefendBallonSlider(bool show) {
  goal.Show(show);
  goal.SetPosition(title_.Position());  // in place of the title, where the bar hides fewer of the falling obstacles
}

Sequence InGameView::PlayCurrentScoreAnimation(std::string currentScore) {
  scoreText_.SetScale(0);
  scoreText_->SetText(currentScore);
  scoreText_.ScaleTo(1, 0.2s);
  co_await 0.5s;
  scoreText_.SetScale(0);
}

// ---- The claw machine

void InGameView::ShowCatchDollUI() {
  ShowTitle(false);
  tries.Show();
  ShowAlbumButton("CatchDollAlbumView");
  ShowControls("ClawControls");
}

Sequence InGameView::PlayFinishDollFlyAnimation(Vec pos, float rotateZ, float scale, std::string name,
                                                Callback<> callback) {
  doll_.Show();
  doll_.SetPosition(pos);
  doll_.SetLocalAngles({0, 0, rotateZ});
  doll_.SetScale(scale);
  doll_.SetSprite("Main/Sprite/CatchDoll/DollCollect/" + name + ".png");
  co_await doll_.ScaleTo(2 * scale, 0.65s);
  co_await doll_.MoveTo(album_.Position(), 0.35s);
  co_await doll_.ScaleTo(0.01f, 0.1s);
  doll_.Hide();
  callback();
}

// ---- Albums

void InGameView::ShowAlbumButton(E_AlbumType albumType) {
  if (albumType == E_AlbumType::Vase) ShowAlbumButton("VaseAlbumView");
  if (albumType == E_AlbumType::Pop) ShowAlbumButton("PopAlbumView");
}

void InGameView::ShowAlbumButton(std::string view) {
  albumView_ = std::move(view);
  album_.Show();
}

// Pauses the game while the album of vases or pop toys is open, but not for the claw machine's album of dolls.
void InGameView::OnAlbum() {
  if (albumView_ == "CatchDollAlbumView") {
    ViewController::ShowView(albumView_);
    return;
  }
  auto standstill = std::make_shared<Lasting>(PauseGame());
  ViewController::ShowView(albumView_, false, {Callback<>(this, [=] { standstill->Stop(); })});
}
COMPONENT(InGameView);
