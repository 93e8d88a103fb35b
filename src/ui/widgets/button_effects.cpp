// What draws the eye to a button. Each is named in the text of its screen.
#include "engine/engine.h"

namespace {

struct ArrowMoveEffect : Component {  // to and fro
  void BeforeFirstFrame() override {
    Timeline moves(this);
    moves.Append(object.LocalMoveTo({.x = 10}, 0.3s).Relative());
    moves.Append(object.LocalMoveTo({.x = -20}, 0.3s).Relative());
    moves.ThereAndBack(Looping);
  }
};
COMPONENT(ArrowMoveEffect);

struct NextBtnBreathingEffect : Component {  // larger, and back
  void BeforeFirstFrame() override {
    Vec scale = object.Scale();
    object.ScaleTo({.x = scale.x + 0.12f, .y = scale.y + 0.12f}, 0.5s).ThereAndBack(Looping);
  }
};
COMPONENT(NextBtnBreathingEffect);

struct ScaleShowAnimation2 : Component {  // grows slowly out of nothing
  Seconds DelayTime = FromScene("DelayTime", 0s);

  void BeforeFirstFrame() override {
    constexpr float speed = 0.35f;  // of the way through all three axes, in a second
    Vec oriScale = object.Scale();
    object.SetScale(0);
    object.ScaleTo(oriScale, Seconds(Length(oriScale) / speed), Ease::OutCirc).Delay(DelayTime);
  }
};
COMPONENT(ScaleShowAnimation2);

}  // namespace
