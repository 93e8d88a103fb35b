// What the screen over a level is made of. None of these knows whose it is: each level says what they show.
#ifndef UI_IN_GAME_VIEW_LEVEL_WIDGETS_H
#define UI_IN_GAME_VIEW_LEVEL_WIDGETS_H

#include "engine/engine.h"

// A tool that the player uses up: at 0 the next one costs an ad.
class ToolButton : public Button {
 public:
  void SetCount(int left);
  void Allow(bool isAllowed);                 // it is there, and greyed unless it is allowed
  void Lock(bool isLocked, int unlockLevel);  // the same, and it says from which level on it won't be locked
};

// How far the player has come: so many hits of as many as are asked for, or a share from 0 to 1.
class Goal : public Component {
 public:
  void Ask(int target);
  void SetHits(int hits);
  void SetShare(float share) { fill_->SetFill(share); }
  void SetEnds(std::string_view left, std::string_view right);

 private:
  Ref<Image> fill_ = Child("GoalFill");
  Ref<Text> text_ = Child("GoalText"), left_ = Child("GoalLeft"), right_ = Child("GoalRight");
  int target_ = 0;
};

// Words on a plate. One with a "margin" is as wide as they need.
class Message : public Component {
 public:
  void Say(std::string_view words);
  void SetColor(Color color) { text_->SetColor(color); }

 private:
  Ref<Text> text_ = object.Child(0).Get<Text>();
  const float margin_ = FromScene("margin", 0.f);
};

// How each of a few tries has ended
class Tries : public Component {
 public:
  void SetLeft(int left) { left_ = left; }
  void Mark(bool isGood);  // the one that is made now

 private:
  int left_ = 0;
};

// The time that the player has. The clock rests while the game is paused (PauseGame), and then starts its current
// second again.
class LevelClock : public Component {
 public:
  void Begin(int seconds, Callback<> whenOver);  // it shows them, and waits to go on
  void SetSeconds(int);                          // that are left
  void GoOn();
  void Rest() { counting_.Stop(); }
  void End();  // for good

 private:
  Sequence Count();

  Ref<Text> text_ = Child("ClockText");
  bool isOn_ = false;
  int seconds_ = 0;
  Callback<> whenOver_;
  Awaitable counting_;
};

#endif
