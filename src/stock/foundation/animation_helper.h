// Stops clips at a moment of their own, and tells when they come by one.
#ifndef STOCK_FOUNDATION_ANIMATION_HELPER_H
#define STOCK_FOUNDATION_ANIMATION_HELPER_H

#include "engine/engine.h"

namespace QZCommonMain {

// Moments are shares of a clip, from 0 to 1.
class AnimationHelper {
 public:
  explicit AnimationHelper(Ref<Puppet> animator) : animator_(animator) {}

  Seconds GetAnimationLength(std::string_view clip) const { return animator_->Length(clip); }
  float GetAnimationCurFrameLength(std::string_view clip, int frame) const;  // the moment of this frame
  void JumpToFixedTimeAndPause(std::string_view clip, float moment) const;
  float JumpToFixedFrameAndPause(std::string_view clip, int frame) const;

  // Each callback is called once, when the clip comes by its moment.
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
