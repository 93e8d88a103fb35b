#include "ui/InGameView/in_game_view.h"

#include "engine/messages.h"
#include "engine/time.h"
#include "foundation/engine_extension.h"
#include "foundation/time_utils.h"
#include "game/services.h"
#include "services/release_mode_tool.h"

void InGameView::Show() {
  m_btn_back->OnClick({this, &InGameView::OnBack});
  m_btn_album->OnClick({this, &InGameView::OnAlbum});
  m_btn_Hint->OnClick({this, &InGameView::OnBtnHint});
  m_btn_SkipCalmo->OnClick({this, &InGameView::OnBtnSkipLevel});
  for (Ref<Button> replay : {m_btn_replay, m_btn_replay_nut}) replay->OnClick({this, [this] { replayBtnCallback(); }});
  m_btn_undo->OnClick({this, [this] { undoBtnCallback(); }});
  m_btn_waterSort_add->OnClick({this, [this] { addTubeBtnCallback(); }});
  m_btn_DotTip->OnClick([] { Send("Dot_Tip"); });
  m_btn_tapAway_hammer->OnClick({this, [this] { hammerBtnCallback(); }});
  m_btn_tapAway_Bomb->OnClick({this, [this] { bombBtnCallback(); }});
  if (!GameController::IsTestGame()) m_txt_Title->SetText(Translate("LEVEL _N_", GameController::CurrentLevelIndex()));

  _isBannerActive = Global::IsBannerActive;
  bannerListener = Listen<bool>("ShowBanner", {this, &InGameView::AdjustForBanner});
  m_TestScreenShot.Show(Global::OpenScreenShot());
  m_TestScreenShot->OnClick([] { GameController::TestScreenShot(); });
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
  if (std::exchange(_isBannerActive, isActive) == isActive) return;
  auto lift = [isActive](Node thing, float way) {
    EngineExtension::AddLocalPositionY(thing, isActive ? way : -way);
  };
  lift(m_trans_prompt, 120);
  lift(m_trans_rockerBg, 48);
  lift(m_btn_BtnGrab, 57);
}

// ---- Title, and ways out

void InGameView::ShowTitle(bool show) { m_txt_Title.Show(show); }
void InGameView::SetTitleColor(Color color) { m_txt_Title->SetColor(color); }

void InGameView::SetBtnUnEnable() {
  for (Ref<Button> button : {m_btn_back, m_btn_album, m_btn_Hint, m_btn_SkipCalmo}) button->SetEnabled(false);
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
  if (isCalmo) m_btn_SkipCalmo.Show(isShow);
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
  if (isRightPos) m_btn_Hint.SetLocalPosition(m_btn_SkipCalmo.LocalPosition());
  m_btn_Hint.Show();
  m_btn_Hint.Child("Video").Show(isPaid);
}

Sequence InGameView::OnBtnHint() {
  const std::string category = GameController::CurrentCategoryId(), level = GameController::CurrentLevelId();
  if (noSave || !UserData::GetCategoryLevelHinted(category, level)) {
    if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::Calmo_Hint)) co_return;
    if (!noSave) {
      UserData::SetCategoryLevelHinted(category, level);
      m_btn_Hint.Child("Video").Hide();
    }
  }
  GameController::curLevelUseHintsCount++;
  if (!IsHide()) hintCallback();  // else the level was won during the ad
}

// ---- The time that the player has

void InGameView::ShowCalmoCountdownUI(bool show) { m_trans_clock.Show(show); }

void InGameView::StartCalmoCountdownAction() {
  m_trans_clock.Show();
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
  m_txt_clock->SetText(QZCommon::TimeUtils::FormatSecondMMSS(levelTime));
  m_txt_clock->SetColor(levelTime > 3 ? "#8B4644" : "#EF4D5C");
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

void InGameView::ShowReplayBtn(bool isShow) { m_btn_replay.Show(isShow); }
void InGameView::ShowReplayWhiteBtn(bool isShow) { ShowReplayNutBtn(isShow, false); }
void InGameView::ShowReplayNutBtn(bool isShow, bool isRightPos) {
  if (isRightPos) m_btn_replay_nut.SetLocalPosition(m_btn_SkipCalmo.LocalPosition());
  m_btn_replay_nut.Show(isShow);
}

void InGameView::ShowUndoBtn(bool isShow) { m_btn_undo.Show(isShow); }
void InGameView::UpdateUndoCount(int undoCount) { ShowCount(m_btn_undo, undoCount); }
void InGameView::SwapUndoAndReplayPosition() {
  int undo = m_btn_undo.Index();
  m_btn_undo.SetIndex(m_btn_replay.Index());
  m_btn_replay.SetIndex(undo);
}

void InGameView::ShowAddTubeBtnAction(bool isShow) { m_btn_waterSort_add.Show(isShow); }
void InGameView::UpdateWaterSortAddTubeCount(int addTubeCount) { ShowCount(m_btn_waterSort_add, addTubeCount); }
void InGameView::SetAddTubeBtnEnable(bool enable) { Enable(m_btn_waterSort_add, enable); }

void InGameView::ShowDotTipButton() { m_btn_DotTip.Show(); }
void InGameView::HideDotTipButton() { m_btn_DotTip.Hide(); }
void InGameView::UpdateDotTipCount(int tipCount) { ShowCount(m_btn_DotTip, tipCount); }

void InGameView::ShowHammerBtnAction(bool isShow) {
  SetHammerBtnEnable(UserData::HasUnlockTapAwayHammer);
  m_btn_tapAway_hammer.Show(isShow);
}
void InGameView::ShowBombBtnAction(bool isShow) {
  SetBombBtnEnable(UserData::HasUnlockTapAwayBomb);
  m_btn_tapAway_Bomb.Show(isShow);
}
void InGameView::SetHammerBtnEnable(bool enable) {
  Lock(m_btn_tapAway_hammer, !enable, Global::RemoteConfig().TapAwayHammerUnlockLevel);
}
void InGameView::SetBombBtnEnable(bool enable) {
  Lock(m_btn_tapAway_Bomb, !enable, Global::RemoteConfig().TapAwayBombUnlockLevel);
}
void InGameView::UpdateTapAwayHammerCount(int hammerCount) { ShowCount(m_btn_tapAway_hammer, hammerCount); }
void InGameView::UpdateTapAwayBombCount(int bombCount) { ShowCount(m_btn_tapAway_Bomb, bombCount); }

void InGameView::ShowHammerOrBombTxt(bool isShow, bool isHammer) {
  ShowPrompt(isHammer ? "Tap a tile to place a hammer" : "Tap a tile to place a bomb");
  m_trans_prompt.Show(isShow);
}

void InGameView::SetTapAwayRemainingSteps(int remainingSteps) {
  m_trans_TawAwayStepBg.Show();
  m_txt_tapAwayStep->SetText(Translate(remainingSteps > 1 ? "_N_ Moves" : "_N_ Move", remainingSteps));
  m_txt_tapAwayStep->SetColor(remainingSteps < 4 ? "#EF4D5C" : "#B97573");
}

// ---- What to do, in words

void InGameView::ShowPrompt(std::string_view english) {
  m_trans_prompt.Show();
  m_txt_prompt->SetText(Translate(english));
  m_trans_prompt.Add<Area>()->SetSize({.x = m_txt_prompt->Size().x + 120});
}

void InGameView::ShowPolySphereGuide_Hor() { ShowPrompt("Swip Horizontally"); }
void InGameView::ShowPolySphereGuide_Ver() { ShowPrompt("Swip Vertically"); }
void InGameView::ShowPolySphereGuide_Rotate360() { ShowPrompt("Spin the magic cloud to get completed figure."); }
void InGameView::HidePolySphereGuide() { m_trans_prompt.Hide(); }

// ---- How far the player has come

void InGameView::ShowGoal(int target) {
  successNum = target;
  m_trans_goal.Show();
  SetHits(0);
}

void InGameView::SetHits(int hits) {
  m_txt_goal->SetText(std::to_string(hits) + "/" + std::to_string(successNum));
  m_img_goal->SetFill(successNum > 0 ? float(hits) / float(successNum) : 0);
}

void InGameView::ShowPopBalloonUI(float progress) {
  m_trans_goal.Show();
  UpdatePopBalloonProgress(progress);
}
void InGameView::UpdatePopBalloonProgress(float progress) { m_img_goal->SetFill(progress); }

void InGameView::ShowDefendBallonSlider(bool show) { m_trans_goal.Show(show); }
void InGameView::UpdateDefendBallLeftAndRightTxt(std::string_view leftTxt, std::string_view rightTxt) {
  auto write = [](Ref<Text> end, std::string_view text) {
    end.Show();
    end->SetText(text);
  };
  write(m_txt_defendballon_left, leftTxt);
  write(m_txt_defendballon_right, rightTxt);
}
void InGameView::UpdateDefendBallonSliderValue(float value) { m_img_goal->SetFill(value); }

void InGameView::ShowCountDown(int coutDown) {
  m_trans_clock.Show();
  UpdateCountDown(coutDown);
}
void InGameView::UpdateCountDown(int coutDown) { m_txt_clock->SetNumber(coutDown); }

void InGameView::ShowDartsScore(int score) {
  m_trans_DartsGame.Show();
  m_txt_CurrentScore.SetScale(0);
  UpdateDartsScore(score);
}
void InGameView::UpdateDartsScore(int score) { m_txt_DartScore->SetNumber(score); }

Sequence InGameView::PlayCurrentScoreAnimation(int currentScore) {
  m_txt_CurrentScore.SetScale(0);
  m_txt_CurrentScore->SetNumber(currentScore);
  m_txt_CurrentScore.ScaleTo(1, 0.2s);
  co_await 0.5s;
  m_txt_CurrentScore.SetScale(0);
}

// ---- The claw machine

void InGameView::ShowCatchDollUI() {
  using enum Catch::EventType;
  m_txt_Title.Hide();
  m_trans_CatchDoll.Show();
  ShowAlbum("CatchDollAlbumView");
  m_btn_BtnGrab->OnClick([] { Send(TryGrab); });
  m_btn_catchLeft->OnHold([](bool isHeld) { Send(isHeld ? MoveLeftBegin : MoveLeftEnd); });
  m_btn_catchRight->OnHold([](bool isHeld) { Send(isHeld ? MoveRightBegin : MoveRightEnd); });
  m_trans_rocker->SetImageDragCallback([] { Send(MoveRightEnd), Send(MoveLeftBegin); },
                                       [] { Send(MoveLeftEnd), Send(MoveRightBegin); },
                                       [] { Send(MoveLeftEnd), Send(MoveRightEnd); });
}

void InGameView::SetCatchSuccess(bool success) {
  if (remainTime < 0 || remainTime > 2) return;
  Node slot = m_trans_rmaining.Child(2 - remainTime);
  slot.Child("Won").Show(success);
  slot.Child("Lost").Show(!success);
}

Sequence InGameView::PlayFinishDollFlyAnimation(Vec pos, float rotateZ, float scale, std::string name,
                                                Callback<> callback) {
  m_trans_doll.Show();
  m_trans_doll.SetPosition(pos);
  m_trans_doll.SetLocalAngles({0, 0, rotateZ});
  m_trans_doll.SetScale(scale);
  m_trans_doll.SetSprite("Main/Sprite/CatchDoll/DollCollect/" + name + ".png");
  co_await m_trans_doll.ScaleTo(2 * scale, 0.65s);
  co_await m_trans_doll.MoveTo(m_btn_album.Position(), 0.35s);
  co_await m_trans_doll.ScaleTo(0.01f, 0.1s);
  m_trans_doll.Hide();
  callback();
}

// ---- Albums

void InGameView::ShowAlbumButton(E_AlbumType albumType) {
  if (albumType == E_AlbumType::Vase) ShowAlbum("VaseAlbumView");
  if (albumType == E_AlbumType::Pop) ShowAlbum("PopAlbumView");
}

void InGameView::ShowAlbum(std::string view) {
  albumView = std::move(view);
  m_btn_album.Show();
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
