#include "ui/InGameView/in_game_view.h"

#include "data/release_mode_tool.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "foundation/engine_extension.h"
#include "foundation/time_utils.h"
#include "game/ads_play_controller.h"
#include "game/services.h"

void InGameView::Show() {
  btnBack_->OnClick({this, &InGameView::OnBack});
  btnAlbum_->OnClick({this, &InGameView::OnAlbum});
  btnHint_->OnClick({this, &InGameView::OnBtnHint});
  btnSkipCalmo_->OnClick({this, &InGameView::OnBtnSkipLevel});
  for (Ref<Button> replay : {btnReplay_, btnReplayNut_}) replay->OnClick({this, [this] { replayBtnCallback(); }});
  btnUndo_->OnClick({this, [this] { undoBtnCallback(); }});
  btnWaterSortAdd_->OnClick({this, [this] { addTubeBtnCallback(); }});
  btnDotTip_->OnClick([] { Send("Dot_Tip"); });
  btnTapAwayHammer_->OnClick({this, [this] { hammerBtnCallback(); }});
  btnTapAwayBomb_->OnClick({this, [this] { bombBtnCallback(); }});
  if (!GameController::IsTestGame()) txtTitle_->SetText(Translate("LEVEL _N_", GameController::CurrentLevelIndex()));

  isBannerActive_ = Global::IsBannerActive;
  bannerListener = Listen<bool>("ShowBanner", {this, &InGameView::AdjustForBanner});
  testScreenShot_.Show(Global::OpenScreenShot());
  testScreenShot_->OnClick([] { GameController::TestScreenShot(); });
  if (ReleaseModeTool::IsReleaseMode()) return;
  if (!GameData::IsNoBannerLevel(GameController::CurrentCategoryId(), GameController::CurrentLevelId()))
    AdsPlayController::ShowBanner();
}

void InGameView::Hide(std::string topViewName) {
  StopCalmoCountdown();
  View::Hide(topViewName);
}

void InGameView::Close() {
  bannerListener.Stop();
  AdsPlayController::HideBanner();
  View::Close();
}

void InGameView::AdjustForBanner(bool isActive) {
  if (std::exchange(isBannerActive_, isActive) == isActive) return;
  auto lift = [isActive](Node thing, float way) { EngineExtension::AddLocalPositionY(thing, isActive ? way : -way); };
  lift(transPrompt_, 120);
  lift(transRockerBg_, 48);
  lift(btnBtnGrab_, 57);
}

// ---- Title, and ways out

void InGameView::ShowTitle(bool show) { txtTitle_.Show(show); }
void InGameView::SetTitleColor(Color color) { txtTitle_->SetColor(color); }

void InGameView::SetBtnUnEnable() {
  for (Ref<Button> button : {btnBack_, btnAlbum_, btnHint_, btnSkipCalmo_}) button->SetEnabled(false);
}

void InGameView::SetBackCallback(Callback<> showAction, Callback<> dismissAction) {
  showSettingViewCallback = std::move(showAction);
  closeSettingViewCallback = std::move(dismissAction);
}

void InGameView::OnBack() {
  ViewController::ShowView("GameSettingView", false,
                           {Global::RemoteConfig().UseNewHomeView_v3, {this, &InGameView::OnSettingsClosed}});
  StopCalmoCountdown();
  showSettingViewCallback();
}

void InGameView::OnSettingsClosed() {
  StartCalmoCountdown();
  closeSettingViewCallback();
}

void InGameView::ShowSkipLevelBtn(bool isCalmo, bool isShow) {
  if (isCalmo) btnSkipCalmo_.Show(isShow);
}

Sequence InGameView::OnBtnSkipLevel() {
  if (co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::SKIP_LEVEL)) skipLevelCallback();
}

// ---- The hint

void InGameView::ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory& category, const std::string& levelId,
                                                   Callback<> callback, bool isRightPos) {
  ShowHint(std::move(callback), !UserData::GetCategoryLevelHinted(category.categoryId, levelId), isRightPos);
}

void InGameView::ShowHintBtnNoSaved(Callback<> callback, bool isRightPos) {
  noSave = true;
  ShowHint(std::move(callback), true, isRightPos);
}

void InGameView::ShowHint(Callback<> callback, bool isPaid, bool isRightPos) {
  hintCallback = std::move(callback);
  if (isRightPos) btnHint_.SetLocalPosition(btnSkipCalmo_.LocalPosition());
  btnHint_.Show();
  btnHint_.Child("Video").Show(isPaid);
}

Sequence InGameView::OnBtnHint() {
  const std::string category = GameController::CurrentCategoryId(), level = GameController::CurrentLevelId();
  if (noSave || !UserData::GetCategoryLevelHinted(category, level)) {
    if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::Calmo_Hint)) co_return;
    if (!noSave) {
      UserData::SetCategoryLevelHinted(category, level);
      btnHint_.Child("Video").Hide();
    }
  }
  GameController::curLevelUseHintsCount++;
  if (!IsHide()) hintCallback();  // else the level was won during the ad
}

// ---- The time that the player has

void InGameView::ShowCalmoCountdownUI(bool show) { transClock_.Show(show); }

void InGameView::StartCalmoCountdownAction() {
  transClock_.Show();
  isStartCalmoCountdown = true;
  levelTime = int(GameController::CurrentCalmoLevel().levelTime.count() * Global::RemoteConfig().LevelTimeRatio);
  StartCalmoCountdown();
}

void InGameView::StartCalmoCountdown() {
  if (!isStartCalmoCountdown || !object.IsShown()) return;
  UpdateCalmoLevelTimeUI();
  countdown.Stop();
  countdown = CalmoCountdown();
}

void InGameView::StopCalmoCountdown() { countdown.Stop(); }

void InGameView::EndCalmoCountdown() {
  isStartCalmoCountdown = false;
  StopCalmoCountdown();
}

void InGameView::UpdateCalmoLevelTimeUI() {
  txtClock_->SetText(QZCommon::TimeUtils::FormatSecondMMSS(levelTime));
  txtClock_->SetColor(levelTime > 3 ? "#8B4644" : "#EF4D5C");
}

// In the game's time, which stands still while an album is open
Sequence InGameView::CalmoCountdown() {
  while (levelTime > 0) {
    co_await Until{[next = GameTime() + 1s] { return GameTime() >= next; }};
    levelTime--;
    UpdateCalmoLevelTimeUI();
  }
  if (!ViewController::FindView("TimeUpView")) WhenTimeIsUp();  // an ad on that screen starts the clock once more
}

void InGameView::WhenTimeIsUp() {
  Log("时间到");
  int revive = int(GameController::CurrentCalmoLevel().levelTime.count() * Global::RemoteConfig().ReviveTimeRatio);
  Callback<bool> goOn{this, [this, revive](bool isRevived) { isRevived ? Revive(revive) : Fail(); }};
  ViewController::ShowView("TimeUpView", false, {revive, goOn});
}

void InGameView::Revive(int seconds) {
  levelTime = seconds;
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

void InGameView::ShowReplayBtn(bool isShow) { btnReplay_.Show(isShow); }
void InGameView::ShowReplayWhiteBtn(bool isShow) { ShowReplayNutBtn(isShow, false); }
void InGameView::ShowReplayNutBtn(bool isShow, bool isRightPos) {
  if (isRightPos) btnReplayNut_.SetLocalPosition(btnSkipCalmo_.LocalPosition());
  btnReplayNut_.Show(isShow);
}

void InGameView::ShowUndoBtn(bool isShow) { btnUndo_.Show(isShow); }
void InGameView::UpdateUndoCount(int undoCount) { ShowCount(btnUndo_, undoCount); }
void InGameView::SwapUndoAndReplayPosition() {
  int undo = btnUndo_.Index();
  btnUndo_.SetIndex(btnReplay_.Index());
  btnReplay_.SetIndex(undo);
}

void InGameView::ShowAddTubeBtnAction(bool isShow) { btnWaterSortAdd_.Show(isShow); }
void InGameView::UpdateWaterSortAddTubeCount(int addTubeCount) { ShowCount(btnWaterSortAdd_, addTubeCount); }
void InGameView::SetAddTubeBtnEnable(bool enable) { Enable(btnWaterSortAdd_, enable); }

void InGameView::ShowDotTipButton() { btnDotTip_.Show(); }
void InGameView::HideDotTipButton() { btnDotTip_.Hide(); }
void InGameView::UpdateDotTipCount(int tipCount) { ShowCount(btnDotTip_, tipCount); }

void InGameView::ShowHammerBtnAction(bool isShow) {
  SetHammerBtnEnable(UserData::HasUnlockTapAwayHammer);
  btnTapAwayHammer_.Show(isShow);
}
void InGameView::ShowBombBtnAction(bool isShow) {
  SetBombBtnEnable(UserData::HasUnlockTapAwayBomb);
  btnTapAwayBomb_.Show(isShow);
}
void InGameView::SetHammerBtnEnable(bool enable) {
  Lock(btnTapAwayHammer_, !enable, Global::RemoteConfig().TapAwayHammerUnlockLevel);
}
void InGameView::SetBombBtnEnable(bool enable) {
  Lock(btnTapAwayBomb_, !enable, Global::RemoteConfig().TapAwayBombUnlockLevel);
}
void InGameView::UpdateTapAwayHammerCount(int hammerCount) { ShowCount(btnTapAwayHammer_, hammerCount); }
void InGameView::UpdateTapAwayBombCount(int bombCount) { ShowCount(btnTapAwayBomb_, bombCount); }

void InGameView::ShowHammerOrBombTxt(bool isShow, bool isHammer) {
  ShowPrompt(isHammer ? "Tap a tile to place a hammer" : "Tap a tile to place a bomb");
  transPrompt_.Show(isShow);
}

void InGameView::SetTapAwayRemainingSteps(int remainingSteps) {
  transTawAwayStepBg_.Show();
  txtTapAwayStep_->SetText(Translate(remainingSteps > 1 ? "_N_ Moves" : "_N_ Move", remainingSteps));
  txtTapAwayStep_->SetColor(remainingSteps < 4 ? "#EF4D5C" : "#B97573");
}

// ---- What to do, in words

void InGameView::ShowPrompt(std::string_view english) {
  transPrompt_.Show();
  txtPrompt_->SetText(Translate(english));
  transPrompt_.Add<Area>()->SetSize({.x = txtPrompt_->Size().x + 120});
}

void InGameView::ShowPolySphereGuide_Hor() { ShowPrompt("Swip Horizontally"); }
void InGameView::ShowPolySphereGuide_Ver() { ShowPrompt("Swip Vertically"); }
void InGameView::ShowPolySphereGuide_Rotate360() { ShowPrompt("Spin the magic cloud to get completed figure."); }
void InGameView::HidePolySphereGuide() { transPrompt_.Hide(); }

// ---- How far the player has come

void InGameView::ShowGoal(int target) {
  successNum = target;
  transGoal_.Show();
  SetHits(0);
}

void InGameView::SetHits(int hits) {
  txtGoal_->SetText(std::to_string(hits) + "/" + std::to_string(successNum));
  imgGoal_->SetFill(successNum > 0 ? float(hits) / float(successNum) : 0);
}

void InGameView::ShowPopBalloonUI(float progress) {
  transGoal_.Show();
  UpdatePopBalloonProgress(progress);
}
void InGameView::UpdatePopBalloonProgress(float progress) { imgGoal_->SetFill(progress); }

void InGameView::ShowDefendBallonSlider(bool show) { transGoal_.Show(show); }
void InGameView::UpdateDefendBallLeftAndRightTxt(std::string_view leftTxt, std::string_view rightTxt) {
  auto write = [](Ref<Text> end, std::string_view text) {
    end.Show();
    end->SetText(text);
  };
  write(txtDefendballonLeft_, leftTxt);
  write(txtDefendballonRight_, rightTxt);
}
void InGameView::UpdateDefendBallonSliderValue(float value) { imgGoal_->SetFill(value); }

void InGameView::ShowCountDown(int coutDown) {
  transClock_.Show();
  UpdateCountDown(coutDown);
}
void InGameView::UpdateCountDown(int coutDown) { txtClock_->SetNumber(coutDown); }

void InGameView::ShowDartsScore(int score) {
  transDartsGame_.Show();
  txtCurrentScore_.SetScale(0);
  UpdateDartsScore(score);
}
void InGameView::UpdateDartsScore(int score) { txtDartScore_->SetNumber(score); }

Sequence InGameView::PlayCurrentScoreAnimation(int currentScore) {
  txtCurrentScore_.SetScale(0);
  txtCurrentScore_->SetNumber(currentScore);
  txtCurrentScore_.ScaleTo(1, 0.2s);
  co_await 0.5s;
  txtCurrentScore_.SetScale(0);
}

// ---- The claw machine

void InGameView::ShowCatchDollUI() {
  using enum Catch::EventType;
  txtTitle_.Hide();
  transCatchDoll_.Show();
  ShowAlbum("CatchDollAlbumView");
  btnBtnGrab_->OnClick([] { Send(TryGrab); });
  btnCatchLeft_->OnHold([](bool isHeld) { Send(isHeld ? MoveLeftBegin : MoveLeftEnd); });
  btnCatchRight_->OnHold([](bool isHeld) { Send(isHeld ? MoveRightBegin : MoveRightEnd); });
  transRocker_->SetImageDragCallback([] { Send(MoveRightEnd), Send(MoveLeftBegin); },
                                     [] { Send(MoveLeftEnd), Send(MoveRightBegin); },
                                     [] { Send(MoveLeftEnd), Send(MoveRightEnd); });
}

void InGameView::SetCatchSuccess(bool success) {
  if (remainTime < 0 || remainTime > 2) return;
  Node slot = transRmaining_.Child(2 - remainTime);
  slot.Child("Won").Show(success);
  slot.Child("Lost").Show(!success);
}

Sequence InGameView::PlayFinishDollFlyAnimation(Vec pos, float rotateZ, float scale, std::string name,
                                                Callback<> callback) {
  transDoll_.Show();
  transDoll_.SetPosition(pos);
  transDoll_.SetLocalAngles({0, 0, rotateZ});
  transDoll_.SetScale(scale);
  transDoll_.SetSprite("Main/Sprite/CatchDoll/DollCollect/" + name + ".png");
  co_await transDoll_.ScaleTo(2 * scale, 0.65s);
  co_await transDoll_.MoveTo(btnAlbum_.Position(), 0.35s);
  co_await transDoll_.ScaleTo(0.01f, 0.1s);
  transDoll_.Hide();
  callback();
}

// ---- Albums

void InGameView::ShowAlbumButton(E_AlbumType albumType) {
  if (albumType == E_AlbumType::Vase) ShowAlbum("VaseAlbumView");
  if (albumType == E_AlbumType::Pop) ShowAlbum("PopAlbumView");
}

void InGameView::ShowAlbum(std::string view) {
  albumView = std::move(view);
  btnAlbum_.Show();
}

// The game stands still while the player looks at vases and toys.
void InGameView::OnAlbum() {
  if (albumView == "CatchDollAlbumView") {
    ViewController::ShowView(albumView);
    return;
  }
  Callback<> goOn = [] { SetTimeScale(1); };
  if (ViewController::ShowView(albumView, false, {goOn})) SetTimeScale(0);
}
COMPONENT(InGameView);
