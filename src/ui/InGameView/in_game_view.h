// The overlay of a running level: its buttons, clock and progress. A level shows the controls that it needs, and sets
// the callbacks of their buttons:
//   Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
//   view->ShowUndoBtn(true);
//   view->SetUndoBtnCallback({this, &WaterSortController::UndoAction});
// Most functions only forward to a public member such as `goal` or `clock`. A new puzzle can use these members
// directly:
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
  // Adds a scene with controls that only one level needs
  void ShowControls(std::string_view scene) { object.CreateFrom(scene); }
  void ShowAlbumButton(std::string view);  // shows a button that opens this album

  // ---- Title, settings and skip
  void ShowTitle(bool show) override { title_.Show(show); }
  void SetTitleColor(Color color) override { title_->SetColor(color); }
  // dismissAction is called twice: when the player closes the settings, and when the game is no longer paused.
  void SetBackCallback(Callback<> showAction, Callback<> dismissAction);
  // Does nothing unless `isCalmo`: only the main collection has this button.
  void ShowSkipLevelBtn(bool isCalmo, bool isShow) override;
  void SetSkipLevelBtnCallback(Callback<> callback) override { onSkip_ = std::move(callback); }

  // ---- The hint button. A hint costs an ad: once per level, or every time with ShowHintBtnNoSaved. isRightPos: the
  // button is in the place of the skip button.
  void ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory&, const std::string& levelId, Callback<>,
                                         bool isRightPos) override;
  void ShowHintBtnNoSaved(Callback<>, bool isRightPos);

  // ---- The time limit of a level
  void ShowCalmoCountdownUI(bool show) override { clock.Show(show); }
  void StartCalmoCountdownAction() override;  // starts the countdown with the full time
  void StartCalmoCountdown() override;        // continues the countdown, if this screen is visible
  void StopCalmoCountdown() override { clock->Rest(); }
  void EndCalmoCountdown() override { clock->End(); }

  // ---- Tools of puzzles
  void ShowReplayBtn(bool isShow) { replay.Show(isShow); }  // the button in the row of tools
  void ShowReplayNutBtn(bool isShow, bool isRightPos);      // the button in the upper row
  void SetReplayBtnCallback(Callback<> callback);

  void ShowUndoBtn(bool isShow) { undo.Show(isShow); }
  void SetUndoBtnCallback(Callback<> callback) { undo->OnClick(std::move(callback)); }
  void UpdateUndoCount(int undoCount) { undo->SetCount(undoCount); }
  void SwapUndoAndReplayPosition();

  void ShowAddTubeBtnAction(bool isShow) { addTube.Show(isShow); }
  void SetAddTubeBtnCallback(Callback<> callback) { addTube->OnClick(std::move(callback)); }
  void UpdateWaterSortAddTubeCount(int addTubeCount) { addTube->SetCount(addTubeCount); }
  void SetAddTubeBtnEnable(bool enable) { addTube->Allow(enable); }

  void ShowDotTipButton() { tip.Show(); }  // tapping the button sends "Dot_Tip"
  void UpdateDotTipCount(int tipCount) { tip->SetCount(tipCount); }

  void ShowHammerBtnAction(bool isShow);  // disabled until the player has unlocked the hammer
  void ShowBombBtnAction(bool isShow);
  void SetHammerBtnEnable(bool enable) { hammer->Lock(!enable, Global::RemoteConfig().TapAwayHammerUnlockLevel); }
  void SetBombBtnEnable(bool enable) { bomb->Lock(!enable, Global::RemoteConfig().TapAwayBombUnlockLevel); }
  void SetHammerBtnCallback(Callback<> callback) { hammer->OnClick(std::move(callback)); }
  void SetBombBtnCallback(Callback<> callback) { bomb->OnClick(std::move(callback)); }
  void UpdateTapAwayHammerCount(int hammerCount) { hammer->SetCount(hammerCount); }
  void UpdateTapAwayBombCount(int bombCount) { bomb->SetCount(bombCount); }
  void ShowHammerOrBombTxt(bool isShow, bool isHammer);  // asks the player to tap a tile
  void SetTapAwayRemainingSteps(int remainingSteps);

  // ---- Progress and score
  void ShowDiglettUI(int successNum) { goal->Ask(successNum); }
  void UpdateProgress(int hitNum) { goal->SetHits(hitNum); }
  void ShowFrogEatMosquitoUI(int successNum) { goal->Ask(successNum); }
  void UpdateFrogEatMosquitoProgress(int hitNum) { goal->SetHits(hitNum); }
  void ShowFlappyJumpUI(int successNum) { goal->Ask(successNum); }
  void UpdateFlappyJumpProgress(int hitNum) { goal->SetHits(hitNum); }
  void ShowPopBalloonUI(float progress);
  void UpdatePopBalloonProgress(float progress) { goal->SetProgress(progress); }
  void ShowDefendBallonSlider(bool show);
  void UpdateDefendBallLeftAndRightTxt(std::string_view left, std::string_view right) { goal->SetEnds(left, right); }
  void UpdateDefendBallonSliderValue(float value) { goal->SetProgress(value); }

  // Shows the number of a countdown that the level runs itself.
  void ShowCountDown(int coutDown) { countDown->Say(std::to_string(coutDown)); }
  void UpdateCountDown(int coutDown) { countDown->Say(std::to_string(coutDown)); }

  void ShowDartsScore(std::string_view total) { score->Say(total); }
  void UpdateDartsScore(std::string_view total) { score->Say(total); }
  Sequence PlayCurrentScoreAnimation(std::string currentScore);  // the score of one throw

  // ---- The claw machine. ShowCatchDollUI adds its controls.
  void ShowCatchDollUI();
  void SetCatchNum(int num) { tries->SetLeft(num); }  // number of tries left after the current one
  void SetCatchSuccess(bool success) { tries->Mark(success); }
  Sequence PlayFinishDollFlyAnimation(Vec pos, float rotateZ, float scale, std::string name, Callback<> callback);

  enum class E_AlbumType { Vase, Pop };
  void ShowAlbumButton(E_AlbumType);

  // ---- Instructions for turning a shape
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
  Ref<Button> camera_ = Child("Camera");  // takes a screenshot, for testers
  Ref<Text> title_ = Child("Title"), scoreText_ = Child("ThrowText");
  Node doll_ = Child("Doll");

  Callback<> onSettingsOpen_, onSettingsClosed_, onSkip_, onHint_;
  bool isHintAlwaysPaid_ = false;
  std::string albumView_;
};

#endif
