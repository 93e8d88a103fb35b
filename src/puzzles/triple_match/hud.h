// What is shown in front of the pile: the cards of the toys to collect, the clock, and the props that help the player,
// such as the magnet.
#ifndef PUZZLES_TRIPLE_MATCH_HUD_H
#define PUZZLES_TRIPLE_MATCH_HUD_H

#include "engine/sound.h"
#include "game/view.h"

namespace TripleMatch {

// The card of one kind of toy
class TaskItem : public Component {
 public:
  void Init(std::string name, int count);
  void UpdateCollect();
  void UpdateCollectNum();     // plays a small jump; UpdateCollect changes the number
  Sequence ShowDestroyAnim();  // plays when all toys of the card are collected: the card spins and disappears

  std::string collectName;
  int collectNum = 0;  // toys that have yet to land in the backpack

 private:
  void ShowPortrait();
  Tween TurnTo(float degrees, Seconds);

  Node root_ = Child("Root"), normal_ = Child("Normal"), completed_ = Child("Completed");
  Node count_ = Child("Count"), tick_ = Child("Tick");
  Ref<Text> number_ = Child("Number");
  Ref<Particles> glitter_ = Child("Glitter"), stars_ = Child("Stars");
  Tween jump_;
  float turn_ = 0;  // target angle of the last turn, in degrees
};

// The frost and snow on the screen while the clock is frozen.
class FrozenView : public Component {
 public:
  Sequence PlayAnim(Seconds);  // fades in and out again within this time
  void Pause(bool isPaused);
  static bool IsPopViewActive() { return false; }  // always false: no other screen pauses the snow
  void OnUpdateVolume(bool isOn) { source_.SetVolume(isOn); }

 private:
  Ref<Particles> snow_ = Child("Snow");
  SoundPlayer source_;
  bool isInPause_ = false;
};

}  // namespace TripleMatch

// Arguments: the category (GameCategoryEnum), the level's row (DataSource_LevelTable)
class TripleMatchView : public View {
 public:
  void Init(const ViewArguments&) override;
  void Show() override;

  std::vector<Ref<TripleMatch::TaskItem>> TaskItems() const { return targets_.All<TripleMatch::TaskItem>(); }
  void UpdateDownTimeEvent(int seconds);
  Sequence ShowFrozenEffect(Seconds);
  void AdjustForBanner(bool isActive);
  // `showAction` is called when the settings open, `dismissAction` when they close.
  void SetBackCallback(Callback<> showAction, Callback<> dismissAction);

 private:
  void OnBack();
  void CheckGuide();

  Ref<Button> back_ = Child("Back");
  Ref<Text> title_ = Child("Title"), clockText_ = Child("ClockText");
  Node clock_ = Child("Clock"), targets_ = Child("Targets"), card_ = Child("Card"), props_ = Child("Props");
  float propsHome_ = props_.LocalPosition().y;
  bool isMainCollection_ = false;
  int level_ = 0;
  Callback<> showSettingViewCallback_, closeSettingViewCallback_;
};

#endif
