#include "play/game.h"

#include "game/level.h"

namespace play {

bool Start(const std::string& name) {
  ForgetOutcome();
  Node scene = Scene().CreateFrom(name);
  if (Ref<BaseController> level = scene.Get<BaseController>()) Run(level->Play());
  return bool(scene);
}

}  // namespace play
