#include "ui/InGameView/in_game_view.h"

#include "engine/messages.h"
#include "engine/time.h"
#include "foundation/engine_extension.h"
#include "foundation/time_utils.h"
#include "game/ads_play_controller.h"
#include "game/services.h"
#include "ui/InGameView/event_center.h"

void InGameView::Show() {
  back_->OnClick({this, &InGameView::OnBack});
  album_->OnClick({this, &InGameView::OnAlbum});
  hint_->OnClick({this, &InGameView::OnBtnHint});
  skip_->OnClick({this, &InGameView::OnBtnSkipLevel});
  for (Ref<Button> replay : {replay_, upperReplay_}) replay->OnClick({this, [this] { onReplay_(); }});
  undo_->OnClick({this, [this] { onUndo_(); }});
  addTube_->OnClick({this, [this] { onAddTube_(); }});
  tip_->OnClick([] { Send("Dot_Tip"); });
  hammer_->OnClick({this, [this] { onHammer_(); }});
  bomb_->OnClick({this, [this] { onBomb_(); }});
  if (!GameController::IsTestGame()) title_->SetText(Translate("LEVEL _N_", GameController::CurrentLevelIndex()));

  isBannerActive_ = Global::IsBannerActive;
  whenBannerChanges_ = Listen<bool>("ShowBanner", {this, &InGameView::AdjustForBanner});
  camera_.Show(Global::OpenScreenShot());
  camera_->OnClick([] { GameController::TestScreenShot(); });
  if (!GameData::IsNoBannerLevel(GameController::CurrentCategoryId(), GameController::CurrentLevelId()))
    AdsPlayController::ShowBannerToPlayers();
}

void InGameView::Hide(std::string topViewName) {
  StopCalmoCountdown();
  View::Hide(topViewName);
}

void InGameView::Close() {
  whenBannerChanges_.Stop();
  AdsPlayController::HideBanner();
  View::Close();
}

void InGameView::AdjustForBanner(bool isActive) {
  if (std::exchange(isBannerActive_, isActive) == isActive) return;
  auto lift = [isActive](Node thing, float way) { EngineExtension::AddLocalPositionY(thing, isActive ? way : -way); };
  lift(prompt_, 120);
  lift(steering_, 48);
  lift(grab_, 57);
}

// ---- Title, and ways out

void InGameView::ShowTitle(bool show) { title_.Show(show); }
void InGameView::SetTitleColor(Color color) { title_->SetColor(color); }

void InGameView::SetBackCallback(Callback<> showAction, Callback<> dismissAction) {
  onSettingsOpen_ = std::move(showAction);
  onSettingsClosed_ = std::move(dismissAction);
}

void InGameView::OnBack() {
  ViewController::ShowView("GameSettingView", false,
                           {Global::RemoteConfig().UseNewHomeView_v3, {this, &InGameView::OnSettingsClosed}});
  StopCalmoCountdown();
  onSettingsOpen_();
}

void InGameView::OnSettingsClosed() {
  StartCalmoCountdown();
  onSettingsClosed_();
}

bool InGameView::IsPlayerAway() {
  return ViewController::FindView("GameSettingView") || ViewController::FindTopView("AdForm");
}

void InGameView::ShowSkipLevelBtn(bool isCalmo, bool isShow) {
  if (isCalmo) skip_.Show(isShow);
}

Sequence InGameView::OnBtnSkipLevel() {
  const bool isWatched = co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::SKIP_LEVEL);
  if (isWatched && !IsHide()) onSkip_();  // else the level was won during the ad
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
  if (!IsHide()) onHint_();  // else the level was won during the ad
}

// ---- The time that the player has

namespace {

// Both numbers may come from a server, and be anything.
int SecondsOfLevel(float ratio) {
  constexpr float aDay = 24 * 60 * 60;
  float seconds = GameController::CurrentCalmoLevel().levelTime.count() * ratio;
  return seconds > 0 ? int(std::min(seconds, aDay)) : 0;
}

}  // namespace

void InGameView::ShowCalmoCountdownUI(bool show) { clock_.Show(show); }

void InGameView::StartCalmoCountdownAction() {
  clock_.Show();
  hasCountdown_ = true;
  secondsLeft_ = SecondsOfLevel(Global::RemoteConfig().LevelTimeRatio);
  StartCalmoCountdown();
}

void InGameView::StartCalmoCountdown() {
  if (!hasCountdown_ || !object.IsShown()) return;
  UpdateCalmoLevelTimeUI();
  countdown_.Stop();
  countdown_ = CalmoCountdown();
}

void InGameView::StopCalmoCountdown() { countdown_.Stop(); }

void InGameView::EndCalmoCountdown() {
  hasCountdown_ = false;
  StopCalmoCountdown();
}

void InGameView::UpdateCalmoLevelTimeUI() {
  clockText_->SetText(QZCommon::TimeUtils::FormatSecondMMSS(secondsLeft_));
  clockText_->SetColor(secondsLeft_ > 3 ? "#8B4644" : "#EF4D5C");
}

// In the game's time, which stands still while an album is open
Sequence InGameView::CalmoCountdown() {
  while (secondsLeft_ > 0) {
    co_await Until{[next = GameTime() + 1s] { return GameTime() >= next; }};
    secondsLeft_--;
    UpdateCalmoLevelTimeUI();
  }
  if (!ViewController::FindView("TimeUpView")) WhenTimeIsUp();  // an ad on that screen starts the clock once more
}

void InGameView::WhenTimeIsUp() {
  Log("时间到");
  int revive = SecondsOfLevel(Global::RemoteConfig().ReviveTimeRatio);
  Callback<bool> goOn{this, [this, revive](bool isRevived) { isRevived ? Revive(revive) : Fail(); }};
  ViewController::ShowView("TimeUpView", false, {revive, goOn});
}

void InGameView::Revive(int seconds) {
  secondsLeft_ = seconds;
  StartCalmoCountdown();
}

void InGameView::Fail() {
  Log("游戏失败");
  Close();
  ViewController::ShowView("GameFailedView");
}

// ---- Tools

namespace {

void ShowCount(Node tool, int count) {
  tool.Child("Count").Show(count > 0);
  tool.Child("Video").Show(count <= 0);
  tool.Child("Count/Number").Get<Text>()->SetNumber(count);
}

void Enable(Ref<Button> tool, bool enable) {
  tool.Show();
  tool->SetInteractive(enable);
}

// What is locked says from which level on it won't be.
void Lock(Ref<Button> tool, bool isLocked, int unlockLevel) {
  Enable(tool, !isLocked);
  tool.Child("Lock").Show(isLocked);
  tool.Child("Lock").Get<Text>()->SetText(Translate("Level _N_", unlockLevel));
}

}  // namespace

void InGameView::ShowReplayBtn(bool isShow) { replay_.Show(isShow); }
void InGameView::ShowReplayWhiteBtn(bool isShow) { ShowReplayNutBtn(isShow, false); }
void InGameView::ShowReplayNutBtn(bool isShow, bool isRightPos) {
  if (isRightPos) upperReplay_.SetLocalPosition(skip_.LocalPosition());
  upperReplay_.Show(isShow);
}

void InGameView::ShowUndoBtn(bool isShow) { undo_.Show(isShow); }
void InGameView::UpdateUndoCount(int undoCount) { ShowCount(undo_, undoCount); }
void InGameView::SwapUndoAndReplayPosition() {
  int undo = undo_.Index();
  undo_.SetIndex(replay_.Index());
  replay_.SetIndex(undo);
}

void InGameView::ShowAddTubeBtnAction(bool isShow) { addTube_.Show(isShow); }
void InGameView::UpdateWaterSortAddTubeCount(int addTubeCount) { ShowCount(addTube_, addTubeCount); }
void InGameView::SetAddTubeBtnEnable(bool enable) { Enable(addTube_, enable); }

void InGameView::ShowDotTipButton() { tip_.Show(); }
void InGameView::HideDotTipButton() { tip_.Hide(); }
void InGameView::UpdateDotTipCount(int tipCount) { ShowCount(tip_, tipCount); }

void InGameView::ShowHammerBtnAction(bool isShow) {
  SetHammerBtnEnable(UserData::HasUnlockTapAwayHammer);
  hammer_.Show(isShow);
}
void InGameView::ShowBombBtnAction(bool isShow) {
  SetBombBtnEnable(UserData::HasUnlockTapAwayBomb);
  bomb_.Show(isShow);
}
void InGameView::SetHammerBtnEnable(bool enable) {
  Lock(hammer_, !enable, Global::RemoteConfig().TapAwayHammerUnlockLevel);
}
void InGameView::SetBombBtnEnable(bool enable) { Lock(bomb_, !enable, Global::RemoteConfig().TapAwayBombUnlockLevel); }
void InGameView::UpdateTapAwayHammerCount(int hammerCount) { ShowCount(hammer_, hammerCount); }
void InGameView::UpdateTapAwayBombCount(int bombCount) { ShowCount(bomb_, bombCount); }

void InGameView::ShowHammerOrBombTxt(bool isShow, bool isHammer) {
  ShowPrompt(isHammer ? "Tap a tile to place a hammer" : "Tap a tile to place a bomb");
  prompt_.Show(isShow);
}

void InGameView::SetTapAwayRemainingSteps(int remainingSteps) {
  moves_.Show();
  movesText_->SetText(Translate(remainingSteps > 1 ? "_N_ Moves" : "_N_ Move", remainingSteps));
  movesText_->SetColor(remainingSteps < 4 ? "#EF4D5C" : "#B97573");
}

// ---- What to do, in words

void InGameView::ShowPrompt(std::string_view english) {
  prompt_.Show();
  promptText_->SetText(Translate(english));
  prompt_.Add<Area>()->SetSize({.x = promptText_->Size().x + 120});
}

void InGameView::ShowPolySphereGuide_Hor() { ShowPrompt("Swip Horizontally"); }
void InGameView::ShowPolySphereGuide_Ver() { ShowPrompt("Swip Vertically"); }
void InGameView::ShowPolySphereGuide_Rotate360() { ShowPrompt("Spin the magic cloud to get completed figure."); }
void InGameView::HidePolySphereGuide() { prompt_.Hide(); }

// ---- How far the player has come

void InGameView::ShowGoal(int target) {
  target_ = target;
  goal_.Show();
  SetHits(0);
}

void InGameView::SetHits(int hits) {
  goalText_->SetText(std::to_string(hits) + "/" + std::to_string(target_));
  goalFill_->SetFill(target_ > 0 ? float(hits) / float(target_) : 0);
}

void InGameView::ShowPopBalloonUI(float progress) {
  goal_.Show();
  UpdatePopBalloonProgress(progress);
}
void InGameView::UpdatePopBalloonProgress(float progress) { goalFill_->SetFill(progress); }

void InGameView::ShowDefendBallonSlider(bool show) {
  goal_.Show(show);
  goal_.SetPosition(title_.Position());  // there it hides less of what comes down
}
void InGameView::UpdateDefendBallLeftAndRightTxt(std::string_view leftTxt, std::string_view rightTxt) {
  auto write = [](Ref<Text> end, std::string_view text) {
    end.Show();
    end->SetText(text);
  };
  write(goalLeft_, leftTxt);
  write(goalRight_, rightTxt);
}
void InGameView::UpdateDefendBallonSliderValue(float value) { goalFill_->SetFill(value); }

void InGameView::ShowCountDown(int coutDown) {
  clock_.Show();
  UpdateCountDown(coutDown);
}
void InGameView::UpdateCountDown(int coutDown) { clockText_->SetNumber(coutDown); }

void InGameView::ShowDartsScore(std::string_view score) {
  darts_.Show();
  throwText_.SetScale(0);
  UpdateDartsScore(score);
}
void InGameView::UpdateDartsScore(std::string_view score) { dartsText_->SetText(score); }

Sequence InGameView::PlayCurrentScoreAnimation(std::string currentScore) {
  throwText_.SetScale(0);
  throwText_->SetText(currentScore);
  throwText_.ScaleTo(1, 0.2s);
  co_await 0.5s;
  throwText_.SetScale(0);
}

// ---- The claw machine

void InGameView::ShowCatchDollUI() {
  using enum Catch::EventType;
  using Catch::EventCenter;
  title_.Hide();
  claw_.Show();
  ShowAlbum("CatchDollAlbumView");
  grab_->OnClick([] { EventCenter::BroadcastEvent(TryGrab); });
  left_->OnHold([](bool isHeld) { EventCenter::BroadcastEvent(isHeld ? MoveLeftBegin : MoveLeftEnd); });
  right_->OnHold([](bool isHeld) { EventCenter::BroadcastEvent(isHeld ? MoveRightBegin : MoveRightEnd); });
  stick_->SetImageDragCallback(
      [] { EventCenter::BroadcastEvent(MoveRightEnd), EventCenter::BroadcastEvent(MoveLeftBegin); },
      [] { EventCenter::BroadcastEvent(MoveLeftEnd), EventCenter::BroadcastEvent(MoveRightBegin); },
      [] { EventCenter::BroadcastEvent(MoveLeftEnd), EventCenter::BroadcastEvent(MoveRightEnd); });
}

void InGameView::SetCatchSuccess(bool success) {
  if (triesLeft_ < 0 || triesLeft_ > 2) return;
  Node slot = tries_.Child(2 - triesLeft_);
  slot.Child("Won").Show(success);
  slot.Child("Lost").Show(!success);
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
  if (albumType == E_AlbumType::Vase) ShowAlbum("VaseAlbumView");
  if (albumType == E_AlbumType::Pop) ShowAlbum("PopAlbumView");
}

void InGameView::ShowAlbum(std::string view) {
  albumView_ = std::move(view);
  album_.Show();
}

// The game stands still while the player looks at vases and toys.
void InGameView::OnAlbum() {
  if (albumView_ == "CatchDollAlbumView") {
    ViewController::ShowView(albumView_);
    return;
  }
  Callback<> goOn = [] { SetTimeScale(1); };
  if (ViewController::ShowView(albumView_, false, {goOn})) SetTimeScale(0);
}
COMPONENT(InGameView);
