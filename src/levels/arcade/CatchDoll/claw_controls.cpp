// The stick and the buttons of a claw machine, which are shown over its level.
#include "levels/arcade/CatchDoll/steering.h"
#include "ui/widgets/small_widgets.h"

namespace {

struct ClawControls : Component {
  Ref<ImageDrap> stick_ = Child("Stick");
  Ref<Button> grab_ = Child("Grab");

  ClawControls() {
    using enum Catch::EventType;
    using Catch::EventCenter;
    Catch::SteerWith(Child("Left"), Child("Right"));
    grab_->OnClick([] { EventCenter::BroadcastEvent(TryGrab); });
    stick_->SetImageDragCallback(
        [] { EventCenter::BroadcastEvent(MoveRightEnd), EventCenter::BroadcastEvent(MoveLeftBegin); },
        [] { EventCenter::BroadcastEvent(MoveLeftEnd), EventCenter::BroadcastEvent(MoveRightBegin); },
        [] { EventCenter::BroadcastEvent(MoveLeftEnd), EventCenter::BroadcastEvent(MoveRightEnd); });
  }
};
COMPONENT(ClawControls);

}  // namespace
