/*
 * Moves a puppet to chosen points of its clips, and runs callbacks once playback gets there.
 * PlayAnimationWithCallback hands the moments to an AnimatorCallbackHelper component, which
 * compares them with the puppet's current clip and progress in AfterMoves.
 */
#include "stock/foundation/animation_helper.h"

namespace QZCommonMain {

namespace {

class AnimatorCallbackHelper : public Component {
 public:
  void Register(std::string clip, std::vector<AnimationHelper::Moment> moments) {
    for (AnimationHelper::Moment& moment : moments) {
      auto isSame = [&](const Mark& mark) { return mark.clip == clip && mark.moment.density == moment.density; };
      // Registering the same point of the same clip again replaces the waiting callback.
      std::erase_if(callbacks_, isSame);
      callbacks_.push_back({clip, std::move(moment)});
    }
  }

 private:
  struct Mark {
    std::string clip;
    AnimationHelper::Moment moment;
  };

  void AfterMoves(Seconds) override {
    // Callbacks run after the erasing is finished, because one of them may call Register and so
    // change callbacks_. Each mark is already gone by then, so it can't fire twice.
    std::vector<Callback<>> due;
    std::erase_if(callbacks_, [&](const Mark& mark) {
      bool isDue = mark.clip == animator_->Clip() && animator_->Progress() >= mark.moment.density;
      if (isDue) due.push_back(mark.moment.callback);
      return isDue;
    });
    for (const Callback<>& callback : due) callback();
  }

  Ref<Puppet> animator_ = object.Get<Puppet>();
  std::vector<Mark> callbacks_;
};

}  // namespace

float AnimationHelper::GetAnimationCurFrameLength(std::string_view clip, int frame) const {
  constexpr float framesPerSecond = 60;
  // Frame 30 of a clip of 2 seconds gives 30 / (2 * 60) = 0.25. The clip's length must not be
  // zero.
  return float(frame) / (GetAnimationLength(clip).count() * framesPerSecond);
}

void AnimationHelper::JumpToFixedTimeAndPause(std::string_view clip, float moment) const {
  animator_->Play(clip);
  animator_->GoTo(GetAnimationLength(clip) * moment);
  animator_->SetSpeed(0);
}

float AnimationHelper::JumpToFixedFrameAndPause(std::string_view clip, int frame) const {
  float moment = GetAnimationCurFrameLength(clip, frame);
  JumpToFixedTimeAndPause(clip, moment);
  return moment;
}

void AnimationHelper::PlayAnimationWithCallback(std::string clip, std::vector<Moment> moments, bool needPlay,
                                                float speed, float from) const {
  // The moments are registered even if needPlay is false; they then wait until the clip is played
  // in some other way.
  animator_.Add<AnimatorCallbackHelper>()->Register(clip, std::move(moments));
  animator_->SetEnabled(true);
  animator_->SetSpeed(speed);
  if (!needPlay) return;
  animator_->Play(clip);
  if (from > 0) animator_->GoTo(GetAnimationLength(clip) * from);
}

}  // namespace QZCommonMain
