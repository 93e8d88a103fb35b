// The buttons over a running level, its clock, and how far the player has come. A level shows what it has a use for,
// and says what a tap does:
//   Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
//   view->ShowUndoBtn(true);
//   view->SetUndoBtnCallback({this, &WaterSortController::UndoAction});
// Most of this is a line over a few parts that all levels share. So a new puzzle needs nothing new here:
//   view->goal->Ask(12);
#ifndef UI_IN_GAME_VIEW_IN_GAME_VIEW_H
#define UI_IN_GAME_VIEW_IN_GAME_VIEW_H

#include "game/level_overlay.h"
#include "game/services.h"
#include "ui/InGameView/level_widgets.h"

class InGameView : public LevelOverlay {
 public:
  const Ref<ToolButton> replay = Child("Replay"), undo = Child("Undo"), addTube = Child("AddTube"), tip = Child("Tip"),
                        hammer = Child("Hammer"), bomb = Child("Bomb");
  const Ref<Button> upperReplay = Child("ReplayNut");
  const Ref<Goal> goal = Child("Goal");
  const Ref<Message> prompt = Child("Prompt"), moves = Child("Moves"), score = Child("Darts"),
                     countDown = Child("CountDown");
  const Ref<Tries> tries = Child("Tries");
  const Ref<LevelClock> clock = Child("Clock");
  void ShowControls(std::string_view scene) { object.CreateFrom(scene); }  // that only this level has
  void ShowAlbum(std::string view);                                        // behind a button

  // ---- Title, and ways out
  void ShowTitle(bool show) override { title_.Show(show); }
  void SetTitleColor(Color color) override { title_->SetColor(color); }
  // dismissAction is called twice: when the player closes the settings, and when they are gone and the game goes on.
  void SetBackCallback(Callback<> showAction, Callback<> dismissAction);
  void ShowSkipLevelBtn(bool isCalmo, bool isShow) override;  // only the main collection has it
  void SetSkipLevelBtnCallback(Callback<> callback) override { onSkip_ = std::move(callback); }

  // ---- The hint costs an ad: once, or every time if it isn't saved. On the right it takes the place of "skip".
  void ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory&, const std::string& levelId, Callback<>,
                                         bool isRightPos) override;
  void ShowHintBtnNoSaved(Callback<>, bool isRightPos);

  // ---- The time that the player has for a level
  void ShowCalmoCountdownUI(bool show) override { clock.Show(show); }
  void StartCalmoCountdownAction() override;  // all of it
  void StartCalmoCountdown() override;        // goes on, if it is seen
  void StopCalmoCountdown() override { clock->Rest(); }
  void EndCalmoCountdown() override { clock->End(); }

  // ---- Tools of puzzles
  void ShowReplayBtn(bool isShow) { replay.Show(isShow); }  // among the tools
  void ShowReplayNutBtn(bool isShow, bool isRightPos);      // in the upper row
  void SetReplayBtnCallback(Callback<> callback);

  void ShowUndoBtn(bool isShow) { undo.Show(isShow); }
  void SetUndoBtnCallback(Callback<> callback) { undo->OnClick(std::move(callback)); }
  void UpdateUndoCount(int undoCount) { undo->SetCount(undoCount); }
  void SwapUndoAndReplayPosition();

  void ShowAddTubeBtnAction(bool isShow) { addTube.Show(isShow); }
  void SetAddTubeBtnCallback(Callback<> callback) { addTube->OnClick(std::move(callback)); }
  void UpdateWaterSortAddTubeCount(int addTubeCount) { addTube->SetCount(addTubeCount); }
  void SetAddTubeBtnEnable(bool enable) { addTube->Allow(enable); }

  void ShowDotTipButton() { tip.Show(); }  // a tap sends "Dot_Tip"
  void UpdateDotTipCount(int tipCount) { tip->SetCount(tipCount); }

  void ShowHammerBtnAction(bool isShow);  // greyed until the player has unlocked it
  void ShowBombBtnAction(bool isShow);
  void SetHammerBtnEnable(bool enable) { hammer->Lock(!enable, Global::RemoteConfig().TapAwayHammerUnlockLevel); }
  void SetBombBtnEnable(bool enable) { bomb->Lock(!enable, Global::RemoteConfig().TapAwayBombUnlockLevel); }
  void SetHammerBtnCallback(Callback<> callback) { hammer->OnClick(std::move(callback)); }
  void SetBombBtnCallback(Callback<> callback) { bomb->OnClick(std::move(callback)); }
  void UpdateTapAwayHammerCount(int hammerCount) { hammer->SetCount(hammerCount); }
  void UpdateTapAwayBombCount(int bombCount) { bomb->SetCount(bombCount); }
  void ShowHammerOrBombTxt(bool isShow, bool isHammer);  // where to put it
  void SetTapAwayRemainingSteps(int remainingSteps);

  // ---- How far the player has come
  void ShowDiglettUI(int successNum) { goal->Ask(successNum); }
  void UpdateProgress(int hitNum) { goal->SetHits(hitNum); }
  void ShowFrogEatMosquitoUI(int successNum) { goal->Ask(successNum); }
  void UpdateFrogEatMosquitoProgress(int hitNum) { goal->SetHits(hitNum); }
  void ShowFlappyJumpUI(int successNum) { goal->Ask(successNum); }
  void UpdateFlappyJumpProgress(int hitNum) { goal->SetHits(hitNum); }
  void ShowPopBalloonUI(float progress);
  void UpdatePopBalloonProgress(float progress) { goal->SetShare(progress); }
  void ShowDefendBallonSlider(bool show);
  void UpdateDefendBallLeftAndRightTxt(std::string_view left, std::string_view right) { goal->SetEnds(left, right); }
  void UpdateDefendBallonSliderValue(float value) { goal->SetShare(value); }

  void ShowCountDown(int coutDown) { countDown->Say(std::to_string(coutDown)); }  // of a level that counts by itself
  void UpdateCountDown(int coutDown) { countDown->Say(std::to_string(coutDown)); }

  void ShowDartsScore(std::string_view total) { score->Say(total); }
  void UpdateDartsScore(std::string_view total) { score->Say(total); }
  Sequence PlayCurrentScoreAnimation(std::string currentScore);  // of one throw

  // ---- The claw machine, which brings its own controls
  void ShowCatchDollUI();
  void SetCatchNum(int num) { tries->SetLeft(num); }  // 2 to 0
  void SetCatchSuccess(bool success) { tries->Mark(success); }
  Sequence PlayFinishDollFlyAnimation(Vec pos, float rotateZ, float scale, std::string name, Callback<> callback);

  enum class E_AlbumType { Vase, Pop };
  void ShowAlbumButton(E_AlbumType);

  // ---- How to turn a shape
  void ShowPolySphereGuide_Hor() { prompt->Say(Translate("Swip Horizontally")); }
  void ShowPolySphereGuide_Ver() { prompt->Say(Translate("Swip Vertically")); }
  void ShowPolySphereGuide_Rotate360() { prompt->Say(Translate("Spin the magic cloud to get completed figure.")); }
  void HidePolySphereGuide() { prompt.Hide(); }

  void Show() override;
  void Hide(std::string topViewName) override;

 private:
  void OnBack();
  Sequence OnBtnSkipLevel();
  void ShowHint(Callback<>, bool isPaid, bool isRightPos);
  Sequence OnBtnHint();
  void WhenTimeIsUp();
  void Revive(int seconds);
  void Fail();
  void OnAlbum();

  Ref<Button> back_ = Child("Back"), album_ = Child("Album"), hint_ = Child("Hint"), skip_ = Child("Skip");
  Ref<Button> camera_ = Child("Camera");  // for testers
  Ref<Text> title_ = Child("Title"), scoreText_ = Child("ThrowText");
  Node doll_ = Child("Doll");

  Callback<> onSettingsOpen_, onSettingsClosed_, onSkip_, onHint_;
  bool isHintAlwaysPaid_ = false;
  std::string albumView_;
};

#endif
