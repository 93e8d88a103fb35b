// What stands over the pile: the cards of what is asked for, the clock, the props.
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
  void UpdateCollectNum();     // it gives a little jump
  Sequence ShowDestroyAnim();  // it is done: it twirls, and goes

  std::string collectName;
  int collectNum = 0;  // that have yet to land in the backpack

 private:
  void ShowPortrait();
  Tween TurnTo(float degrees, Seconds);

  Node root_ = Child("Root"), normal_ = Child("Normal"), completed_ = Child("Completed");
  Node count_ = Child("Count"), tick_ = Child("Tick");
  Ref<Text> number_ = Child("Number");
  Ref<Particles> glitter_ = Child("Glitter"), stars_ = Child("Stars");
  Tween jump_;
  float turn_ = 0;  // where it was told to turn last
};

// Snow falls, for as long as the clock is frozen.
class FrozenView : public Component {
 public:
  Sequence PlayAnim(Seconds);  // it has thawed by then
  void Pause(bool isPaused);
  static bool IsPopViewActive() { return false; }  // no screen holds the snow up
  void OnUpdateVolume(bool isOn) { source_.SetVolume(isOn); }

 private:
  Ref<Particles> snow_ = Child("Snow");
  SoundPlayer source_;
  bool isInPause_ = false;
};

}  // namespace TripleMatch

// Given: the category; the level's row
class TripleMatchView : public View {
 public:
  void Init(const Values&) override;
  void Show() override;

  std::vector<Ref<TripleMatch::TaskItem>> TaskItems() const { return targets_.All<TripleMatch::TaskItem>(); }
  void UpdateDownTimeEvent(int seconds);
  Sequence ShowFrozenEffect(Seconds);
  void AdjustForBanner(bool isActive);
  void SetBackCallback(Callback<> showAction, Callback<> dismissAction);  // as the usual overlay has it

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
