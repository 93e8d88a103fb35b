// The buttons over a running level, its clock, and how far the player has come. A level shows what it has a use for,
// and says what a tap does:
//   Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
//   view->ShowUndoBtn(true);
//   view->SetUndoBtnCallback({this, &WaterSortController::UndoAction});
#ifndef UI_IN_GAME_VIEW_IN_GAME_VIEW_H
#define UI_IN_GAME_VIEW_IN_GAME_VIEW_H

#include "game/level_overlay.h"
#include "ui/InGameView/claw_events.h"
#include "ui/widgets/buttons.h"
#include "ui/widgets/small_widgets.h"

class InGameView : public LevelOverlay {
 public:
  // ---- Title, and ways out
  void ShowTitle(bool show) override;
  void SetTitleColor(Color) override;
  // The settings open; they close again, which is said twice: at the tap, and when they are gone.
  void SetBackCallback(Callback<> showAction, Callback<> dismissAction);
  static bool IsPlayerAway();  // in the settings, or at an ad: nobody should lose meanwhile
  void ShowSkipLevelBtn(bool isCalmo, bool isShow) override;  // only the main collection has it
  void SetSkipLevelBtnCallback(Callback<> callback) override { onSkip_ = std::move(callback); }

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
  void SetReplayBtnCallback(Callback<> callback) { onReplay_ = std::move(callback); }

  void ShowUndoBtn(bool isShow);
  void SetUndoBtnCallback(Callback<> callback) { onUndo_ = std::move(callback); }
  void UpdateUndoCount(int undoCount);
  void SwapUndoAndReplayPosition();

  void ShowAddTubeBtnAction(bool isShow);
  void SetAddTubeBtnCallback(Callback<> callback) { onAddTube_ = std::move(callback); }
  void UpdateWaterSortAddTubeCount(int addTubeCount);
  void SetAddTubeBtnEnable(bool enable);

  void ShowDotTipButton();  // a tap sends "Dot_Tip"
  void HideDotTipButton();
  void UpdateDotTipCount(int tipCount);

  void ShowHammerBtnAction(bool isShow);  // greyed until the player has unlocked it
  void ShowBombBtnAction(bool isShow);
  void SetHammerBtnEnable(bool enable);
  void SetBombBtnEnable(bool enable);
  void SetHammerBtnCallback(Callback<> callback) { onHammer_ = std::move(callback); }
  void SetBombBtnCallback(Callback<> callback) { onBomb_ = std::move(callback); }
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

  void ShowDartsScore(std::string_view score);
  void UpdateDartsScore(std::string_view score);
  Sequence PlayCurrentScoreAnimation(std::string currentScore);  // of one throw

  // ---- The claw machine. Its controls send a Catch::EventType.
  void ShowCatchDollUI();
  void SetCatchNum(int num) { triesLeft_ = num; }  // tries that are left, 2 to 0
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

  Ref<Button> back_ = Child("Back"), album_ = Child("Album"), hint_ = Child("Hint"), skip_ = Child("Skip"),
              upperReplay_ = Child("ReplayNut");
  Ref<Text> title_ = Child("Title"), clockText_ = Child("ClockText");
  Node clock_ = Child("Clock");
  Ref<Button> camera_ = Child("Camera");  // for testers

  Ref<Button> replay_ = Child("Replay"), undo_ = Child("Undo"), addTube_ = Child("AddTube"), tip_ = Child("Tip"),
              hammer_ = Child("Hammer"), bomb_ = Child("Bomb");
  Node prompt_ = Child("Prompt"), moves_ = Child("Moves");
  Ref<Text> promptText_ = Child("PromptText"), movesText_ = Child("MovesText");

  Node goal_ = Child("Goal"), darts_ = Child("Darts");
  Ref<Image> goalFill_ = Child("GoalFill");
  Ref<Text> goalText_ = Child("GoalText"), goalLeft_ = Child("GoalLeft"), goalRight_ = Child("GoalRight"),
            dartsText_ = Child("DartsText"), throwText_ = Child("ThrowText");

  Node claw_ = Child("Claw"), tries_ = Child("Tries"), steering_ = Child("Steering"), doll_ = Child("Doll");
  Ref<ImageDrap> stick_ = Child("Stick");
  Ref<HoldButton> left_ = Child("Left"), right_ = Child("Right");
  Ref<Button> grab_ = Child("Grab");

  Callback<> onSettingsOpen_, onSettingsClosed_, onSkip_, onHint_;
  Callback<> onReplay_, onUndo_, onAddTube_, onHammer_, onBomb_;
  Lasting whenBannerChanges_;
  bool isBannerActive_ = false, isHintAlwaysPaid_ = false;
  bool hasCountdown_ = false;
  int secondsLeft_ = 0;
  Awaitable countdown_;
  int target_ = 0, triesLeft_ = 0;
  std::string albumView_;
};

#endif
