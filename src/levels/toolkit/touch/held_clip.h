// A puppet's clip that plays while the player holds a finger down. Pulling down then plays it to its end.
#ifndef LEVELS_TOOLKIT_TOUCH_HELD_CLIP_H
#define LEVELS_TOOLKIT_TOUCH_HELD_CLIP_H

#include "levels/toolkit/touch/gestures.h"

struct Holding {
  Lasting guide;              // a tutorial hand, which is hidden at the pull or when the clip ends
  SoundName sound = "none";   // loops while the clip plays
  SoundName stroke = "none";  // for a sound that isn't made for looping: starts again and again while the clip plays
  bool fades = true;          // the sounds fade out when the clip pauses; false: they stop at once
  bool runsWhileHeld = true;  // false: the clip stays paused until the pull
  bool endsByPull = true;     // false: a pull has no effect
  Callback<> onPull;
};

// Attach it to the node with the Puppet. The clip plays while a finger is down anywhere on the scene, and pauses when
// all fingers are lifted. After a pull downwards it plays to its end.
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
