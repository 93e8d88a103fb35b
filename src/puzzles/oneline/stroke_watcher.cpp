// A character in the room of a one-line figure. Its eyes follow the finger, and it reacts to failing and winning.
#include "engine/messages.h"
#include "game/game_config.h"
#include "game/level.h"

namespace {

constexpr float furthestLook = 0.05f;

struct StrokeWatcher : Component {
  Ref<Puppet> puppet_ = object.Add<Puppet>();
  Node pupils_ = Child("Pupils");
  const Vec ahead_ = pupils_.LocalPosition();
  Lasting whenStuck_ = Listen(GameConfig::EVENT::GAMEFAIL, {this, [this] { puppet_->Play("ducks"); }});
  Lasting whenWon_ = Listen(GameConfig::EVENT::GAMEWIN, {this, [this] { puppet_->Play("cheers"); }});

  void EveryFrame(Seconds step) override {
    const std::optional<Finger> finger = ActingFinger();
    const Vec way = finger ? finger->WorldPoint() - pupils_.Position() : Vec();
    const Vec look = ahead_ + way * (furthestLook / std::max(1.f, Length(way))), now = pupils_.LocalPosition();
    pupils_.SetLocalPosition(now + (look - now) * (step / 0.1s));
  }
};
COMPONENT(StrokeWatcher);

}  // namespace
