// A clip that runs while the player holds a finger down, and on to its end once that finger has pulled down.
#ifndef LEVELS_TOOLKIT_TOUCH_HELD_CLIP_H
#define LEVELS_TOOLKIT_TOUCH_HELD_CLIP_H

#include "levels/toolkit/touch/gestures.h"

struct Holding {
  Lasting guide;              // ends with the pull, or with the clip
  SoundName sound = "none";   // in a loop, while the clip runs
  SoundName stroke = "none";  // the same for one that is a single stroke
  bool fades = true;          // else that stops at once
  bool runsWhileHeld = true;
  bool endsByPull = true;
  Callback<> onPull;
};

// It sits beside a Puppet. The clip waits at its start, and the finger may be anywhere.
//   Ref<HeldClip> hold_ = Child("Cat");
//   co_await hold_->Play("dries", {.guide = ShowFingerGuideView(), .sound = "dryer"});
class HeldClip : public ToolPullScript {
 public:
  Sequence Play(std::string clip, Holding);

 private:
  void HandleDrag(const Finger&) override;
  void GoOn();
  Sequence RestWhenAllAreLifted();
  void Rest();
  void Silence();
  Sequence Stroke();

  Holding how_;
  Lasting noise_;
  Sequence strokes_, lifting_;
};

#endif
