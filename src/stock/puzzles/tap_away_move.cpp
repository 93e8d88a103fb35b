// A decorative tap-away block that flies off by itself.
#include "puzzles/tap_away/runner.h"

namespace TapAway {
namespace {

using D_TapeDirection = E_TapeDirection;

// FlyOff waits, then sets canMove_, which lets EveryPhysicsStep move the block until it has left
// the view and is destroyed.
struct TapAway_Move : Component {
  const D_TapeDirection direction_ = FromScene("direction", D_TapeDirection::Up);
  const Seconds delayTime_ = FromScene("delayTime", 1s);
  Flight flight_{.gain = 15, .speed = 0};
  bool canMove_ = false;

  void BeforeFirstFrame() override { Run(FlyOff()); }

  Sequence FlyOff() {
    co_await delayTime_;
    canMove_ = true;
    for (Ref<Particles> effect : object.All<Particles>()) effect->Play();
    co_await GoneFromView(object);
    object.Destroy();
  }

  void EveryPhysicsStep(Seconds step) override {
    // flight_ gives the distance for this step, and direction_ the way. Until the delay is over,
    // flight_ isn't stepped, so its speed stays 0.
    if (canMove_) object.SetPosition(object.Position() + WayOf(direction_) * flight_.Step(step));
  }
};
COMPONENT(TapAway_Move);

}  // namespace
}  // namespace TapAway
