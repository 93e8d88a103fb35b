/*
 * Draws the A/B variant if none is saved, stores it as a number and answers from the stored
 * number.
 */
#include "data/env.h"

#include <optional>

#include "data/engine_setting.h"
#include "data/global.h"
#include "engine/random.h"

namespace Env {

AB_MODE_TYPE ABMode() {
  if (!EngineSetting::Has(Global::ENGINE_KEY_AB_MODE)) {
    // 0 to 49 gives A, 50 or more gives B.
    AB_MODE_TYPE drawn = Random::Int(0, 100) > 49 ? AB_MODE_TYPE::B : AB_MODE_TYPE::A;
    EngineSetting::SetInt(Global::ENGINE_KEY_AB_MODE, int(drawn));
    EngineSetting::Save();
    LogWarning(">>>>>>[ABMode] : " + std::string(NameOf(drawn)));
  }
  return EngineSetting::GetInt(Global::ENGINE_KEY_AB_MODE) == 1 ? AB_MODE_TYPE::B : AB_MODE_TYPE::A;
}

}  // namespace Env
