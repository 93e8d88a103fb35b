// Pauses animation clips at a given point, and calls back when playback reaches given points.
#ifndef STOCK_FOUNDATION_ANIMATION_HELPER_H
#define STOCK_FOUNDATION_ANIMATION_HELPER_H

#include "engine/engine.h"

namespace QZCommonMain {

// Points in a clip are given as fractions of its length, 0 to 1.
class AnimationHelper {
 public:
  explicit AnimationHelper(Ref<Puppet> animator) : animator_(animator) {}

  Seconds GetAnimationLength(std::string_view clip) const { return animator_->Length(clip); }
  // Converts a frame number to a fraction of the clip
  float GetAnimationCurFrameLength(std::string_view clip, int frame) const;
  void JumpToFixedTimeAndPause(std::string_view clip, float moment) const;
  float JumpToFixedFrameAndPause(std::string_view clip, int frame) const;

  // Each callback is called once, when playback reaches its point.
  struct Moment {
    float density;
    Callback<> callback;
  };
  void PlayAnimationWithCallback(std::string clip, std::vector<Moment> moments, bool needPlay = true, float speed = 1,
                                 float from = 0) const;

 private:
  Ref<Puppet> animator_;
};

}  // namespace QZCommonMain

#endif
