#include "foundation/animation_helper.h"

namespace QZCommonMain {

namespace {

class AnimatorCallbackHelper : public Component {
 public:
  void Register(std::string clip, std::vector<AnimationHelper::Moment> moments) {
    for (AnimationHelper::Moment& moment : moments) {
      auto isSame = [&](const Mark& mark) { return mark.clip == clip && mark.moment.density == moment.density; };
      std::erase_if(m_Callbacks, isSame);
      m_Callbacks.push_back({clip, std::move(moment)});
    }
  }

 private:
  struct Mark {
    std::string clip;
    AnimationHelper::Moment moment;
  };

  void AfterMoves(Seconds) override {
    std::vector<Callback<>> due;
    std::erase_if(m_Callbacks, [&](const Mark& mark) {
      bool isDue = mark.clip == m_Animator->Clip() && m_Animator->Share() >= mark.moment.density;
      if (isDue) due.push_back(mark.moment.callback);
      return isDue;
    });
    for (const Callback<>& callback : due) callback();
  }

  Ref<Puppet> m_Animator = object.Get<Puppet>();
  std::vector<Mark> m_Callbacks;
};

}  // namespace

float AnimationHelper::GetAnimationCurFrameLength(std::string_view clip, int frame) const {
  constexpr float framesPerSecond = 60;
  return float(frame) / (GetAnimationLength(clip).count() * framesPerSecond);
}

void AnimationHelper::JumpToFixedTimeAndPause(std::string_view clip, float moment) const {
  m_Animator->Play(clip);
  m_Animator->GoTo(GetAnimationLength(clip) * moment);
  m_Animator->SetSpeed(0);
}

float AnimationHelper::JumpToFixedFrameAndPause(std::string_view clip, int frame) const {
  float moment = GetAnimationCurFrameLength(clip, frame);
  JumpToFixedTimeAndPause(clip, moment);
  return moment;
}

void AnimationHelper::PlayAnimationWithCallback(std::string clip, std::vector<Moment> moments, bool needPlay,
                                                float speed, float from) const {
  m_Animator.Add<AnimatorCallbackHelper>()->Register(clip, std::move(moments));
  m_Animator->SetEnabled(true);
  m_Animator->SetSpeed(speed);
  if (!needPlay) return;
  m_Animator->Play(clip);
  if (from > 0) m_Animator->GoTo(GetAnimationLength(clip) * from);
}

}  // namespace QZCommonMain
