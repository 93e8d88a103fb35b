// The buttons over a running level, its clock, and how far the player has come. A level shows what it has a use for,
// and says what a tap does:
//   Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
//   view->ShowUndoBtn(true);
//   view->SetUndoBtnCallback({this, &WaterSortController::UndoAction});
#ifndef UI_IN_GAME_VIEW_IN_GAME_VIEW_H
#define UI_IN_GAME_VIEW_IN_GAME_VIEW_H

#include "game/level_overlay.h"
#include "ui/widgets/hold_button.h"
#include "ui/widgets/small_widgets.h"

namespace Catch {

// What the parts of a claw machine tell each other, and the overlay tells them.
enum class EventType { TryGrab, MoveLeftBegin = 10, MoveLeftEnd, MoveRightBegin, MoveRightEnd };

}  // namespace Catch

class InGameView : public LevelOverlay {
 public:
  // ---- Title, and ways out
  void ShowTitle(bool show) override;
  void SetTitleColor(Color) override;
  void SetBackCallback(Callback<> showAction, Callback<> dismissAction);  // the settings open, or close again
  void ShowSkipLevelBtn(bool isCalmo, bool isShow) override;              // only the main collection has it
  void SetSkipLevelBtnCallback(Callback<> callback) override { skipLevelCallback = std::move(callback); }
  void SetBtnUnEnable() override;  // the level is won: it can't be left or skipped any more

  // ---- The hint costs an ad: once, or every time if it isn't saved. On the right it takes the place of "skip".
  void ShowHintBtnWithCategoryAndLevelId(const GameData::GameCategory&, const std::string& levelId, Callback<>,
                                         bool isRightPos) override;
  void ShowHintBtnNoSaved(Callback<>, bool isRightPos);

  // ---- The time that the player has for a level
  void ShowCalmoCountdownUI(bool show) override;
  void StartCalmoCountdownAction() override;  // all of it
  void StartCalmoCountdown() override;        // goes on
  void StopCalmoCountdown() override;
  void EndCalmoCountdown() override;  // for good

  // ---- Tools of puzzles. A count is what is left; at 0 the next one costs an ad.
  void ShowReplayBtn(bool isShow);       // among the tools
  void ShowReplayWhiteBtn(bool isShow);  // in the upper row
  void ShowReplayNutBtn(bool isShow, bool isRightPos);
  void SetReplayBtnCallback(Callback<> callback) { replayBtnCallback = std::move(callback); }

  void ShowUndoBtn(bool isShow);
  void SetUndoBtnCallback(Callback<> callback) { undoBtnCallback = std::move(callback); }
  void UpdateUndoCount(int undoCount);
  void SwapUndoAndReplayPosition();

  void ShowAddTubeBtnAction(bool isShow);
  void SetAddTubeBtnCallback(Callback<> callback) { addTubeBtnCallback = std::move(callback); }
  void UpdateWaterSortAddTubeCount(int addTubeCount);
  void SetAddTubeBtnEnable(bool enable);

  void ShowDotTipButton();  // a tap sends "Dot_Tip"
  void HideDotTipButton();
  void UpdateDotTipCount(int tipCount);

  void ShowHammerBtnAction(bool isShow);  // greyed until the player has unlocked it
  void ShowBombBtnAction(bool isShow);
  void SetHammerBtnEnable(bool enable);
  void SetBombBtnEnable(bool enable);
  void SetHammerBtnCallback(Callback<> callback) { hammerBtnCallback = std::move(callback); }
  void SetBombBtnCallback(Callback<> callback) { bombBtnCallback = std::move(callback); }
  void UpdateTapAwayHammerCount(int hammerCount);
  void UpdateTapAwayBombCount(int bombCount);
  void ShowHammerOrBombTxt(bool isShow, bool isHammer);  // where to put it
  void SetTapAwayRemainingSteps(int remainingSteps);

  // ---- How far the player has come: so many hits of as many as are asked for, or a share from 0 to 1
  void ShowDiglettUI(int successNum) { ShowGoal(successNum); }
  void UpdateProgress(int hitNum) { SetHits(hitNum); }
  void ShowFrogEatMosquitoUI(int successNum) { ShowGoal(successNum); }
  void UpdateFrogEatMosquitoProgress(int hitNum) { SetHits(hitNum); }
  void ShowFlappyJumpUI(int successNum) { ShowGoal(successNum); }
  void UpdateFlappyJumpProgress(int hitNum) { SetHits(hitNum); }
  void ShowPopBalloonUI(float progress);
  void UpdatePopBalloonProgress(float progress);
  void ShowDefendBallonSlider(bool show);
  void UpdateDefendBallLeftAndRightTxt(std::string_view leftTxt, std::string_view rightTxt);
  void UpdateDefendBallonSliderValue(float value);

  void ShowCountDown(int coutDown);  // seconds of a level that has a clock of its own
  void UpdateCountDown(int coutDown);

  void ShowDartsScore(int score);
  void UpdateDartsScore(int score);
  Sequence PlayCurrentScoreAnimation(int currentScore);  // of one throw

  // ---- The claw machine. Its controls send a Catch::EventType.
  void ShowCatchDollUI();
  void SetCatchNum(int num) { remainTime = num; }  // tries that are left, 2 to 0
  void SetCatchSuccess(bool success);              // of this try
  Sequence PlayFinishDollFlyAnimation(Vec pos, float rotateZ, float scale, std::string name, Callback<> callback);

  enum class E_AlbumType { Vase, Pop };
  void ShowAlbumButton(E_AlbumType);

  // ---- How to turn a shape
  void ShowPolySphereGuide_Hor();
  void ShowPolySphereGuide_Ver();
  void ShowPolySphereGuide_Rotate360();
  void HidePolySphereGuide();

  void Show() override;
  void Hide(std::string topViewName) override;
  void Close() override;

 private:
  void OnBack();
  void OnSettingsClosed();
  Sequence OnBtnSkipLevel();
  void ShowHint(Callback<>, bool isPaid, bool isRightPos);
  Sequence OnBtnHint();
  void AdjustForBanner(bool isActive);

  Sequence CalmoCountdown();
  void UpdateCalmoLevelTimeUI();
  void WhenTimeIsUp();
  void Revive(int seconds);
  void Fail();

  void ShowPrompt(std::string_view english);
  void ShowGoal(int target);
  void SetHits(int hits);
  void ShowAlbum(std::string view);
  void OnAlbum();

  Ref<Button> btnBack_ = Child("Back"), btnAlbum_ = Child("Album"), btnHint_ = Child("Hint"),
              btnSkipCalmo_ = Child("Skip"), btnReplayNut_ = Child("ReplayNut");
  Ref<Text> txtTitle_ = Child("Title"), txtClock_ = Child("ClockText");
  Node transClock_ = Child("Clock");
  Ref<Button> testScreenShot_ = Child("Camera");  // for testers

  Ref<Button> btnReplay_ = Child("Replay"), btnUndo_ = Child("Undo"), btnWaterSortAdd_ = Child("AddTube"),
              btnDotTip_ = Child("Tip"), btnTapAwayHammer_ = Child("Hammer"), btnTapAwayBomb_ = Child("Bomb");
  Node transPrompt_ = Child("Prompt"), transTawAwayStepBg_ = Child("Moves");
  Ref<Text> txtPrompt_ = Child("PromptText"), txtTapAwayStep_ = Child("MovesText");

  Node transGoal_ = Child("Goal"), transDartsGame_ = Child("Darts");
  Ref<Image> imgGoal_ = Child("GoalFill");
  Ref<Text> txtGoal_ = Child("GoalText"), txtDefendballonLeft_ = Child("GoalLeft"),
            txtDefendballonRight_ = Child("GoalRight"), txtDartScore_ = Child("DartsText"),
            txtCurrentScore_ = Child("ThrowText");

  Node transCatchDoll_ = Child("Claw"), transRmaining_ = Child("Tries"), transRockerBg_ = Child("Steering"),
       transDoll_ = Child("Doll");
  Ref<ImageDrap> transRocker_ = Child("Stick");
  Ref<HoldButton> btnCatchLeft_ = Child("Left"), btnCatchRight_ = Child("Right");
  Ref<Button> btnBtnGrab_ = Child("Grab");

  Callback<> showSettingViewCallback, closeSettingViewCallback, skipLevelCallback, hintCallback;
  Callback<> replayBtnCallback, undoBtnCallback, addTubeBtnCallback, hammerBtnCallback, bombBtnCallback;
  Lasting bannerListener;
  bool isBannerActive_ = false, noSave = false;
  bool isStartCalmoCountdown = false;
  int levelTime = 0;  // seconds that are left
  Awaitable countdown;
  int successNum = 0, remainTime = 0;
  std::string albumView;
};

#endif
