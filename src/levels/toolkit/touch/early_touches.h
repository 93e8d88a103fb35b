// Remembers touches that end while a level is busy, so that the player needn't repeat them.
#ifndef LEVELS_TOOLKIT_TOUCH_EARLY_TOUCHES_H
#define LEVELS_TOOLKIT_TOUCH_EARLY_TOUCHES_H

#include "game/level.h"
#include "levels/toolkit/touch/waiting_taps.h"

//   early_->Start();                        // the next step isn't ready yet
//   co_await Boil();
//   while (auto touch = early_->Next()) ...   // touch->on is the node that the finger went down on
class EarlyTouches : public Component {
 public:
  void Start() { touches_.Forget(), after_ = FingersSoFar(), isOn_ = true; }  // touches that began earlier don't count
  void Stop() { isOn_ = false; }
  std::optional<Finger> Next() { return touches_.Next(); }  // the oldest touch, as it was when the finger was lifted

 private:
  void EveryFrame(Seconds) override {
    for (const Finger& finger : Fingers())
      if (isOn_ && finger.isLifted && !finger.isUsed && finger.number > after_) touches_.Add(finger);
  }

  WaitingTaps<Finger> touches_;
  std::uint64_t after_ = 0;
  bool isOn_ = false;
};

#endif
