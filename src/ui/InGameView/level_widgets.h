// The parts of a level's overlay, InGameView. Each level decides what they show.
#ifndef UI_IN_GAME_VIEW_LEVEL_WIDGETS_H
#define UI_IN_GAME_VIEW_LEVEL_WIDGETS_H

#include "engine/engine.h"

// The button of a tool with a limited number of uses. At 0, the next use costs an ad.
class ToolButton : public Button {
 public:
  void SetCount(int left);
  void Allow(bool isAllowed);  // shows the button, disabled unless `isAllowed`
  // Shows the button; if isLocked, disabled and with the level that unlocks it
  void Lock(bool isLocked, int unlockLevel);
};

// A progress bar. It shows the number of hits out of a target, or a fraction from 0 to 1.
class Goal : public Component {
 public:
  void Ask(int target);
  void SetHits(int hits);
  void SetProgress(float fraction) { fill_->SetFill(fraction); }
  void SetEnds(std::string_view left, std::string_view right);

 private:
  Ref<Image> fill_ = Child("GoalFill");
  Ref<Text> text_ = Child("GoalText"), left_ = Child("GoalLeft"), right_ = Child("GoalRight");
  int target_ = 0;
};

// A text on a plate. If "margin" is set, the plate is as wide as the text needs.
class Message : public Component {
 public:
  void Say(std::string_view words);
  void SetColor(Color color) { text_->SetColor(color); }

 private:
  Ref<Text> text_ = object.Child(0).Get<Text>();
  const float margin_ = FromScene("margin", 0.f);
};

// Shows for each of a few tries whether it succeeded.
class Tries : public Component {
 public:
  void SetLeft(int left) { left_ = left; }
  void Mark(bool isGood);  // the result of the current try

 private:
  int left_ = 0;
};

// The countdown of a level. It stops while the game is paused (PauseGame), and then starts the current second again.
class LevelClock : public Component {
 public:
  void Begin(int seconds, Callback<> whenOver);  // shows the time; GoOn starts the countdown
  void SetSeconds(int);                          // the time that is left
  void GoOn();
  void Rest() { counting_.Stop(); }
  void End();  // GoOn does nothing after this

 private:
  Sequence Count();

  Ref<Text> text_ = Child("ClockText");
  bool isOn_ = false;
  int seconds_ = 0;
  Callback<> whenOver_;
  Awaitable counting_;
};

#endif
