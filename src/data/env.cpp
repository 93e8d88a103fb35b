#include "data/env.h"

#include <optional>

#include "data/engine_setting.h"
#include "data/global.h"
#include "engine/assets/package.h"
#include "engine/random.h"
#include "engine/store/files.h"

namespace Env {

AB_MODE_TYPE ABMode() {
  if (!EngineSetting::Has(Global::ENGINE_KEY_AB_MODE)) {
    AB_MODE_TYPE drawn = Random::Whole(0, 100) > 49 ? AB_MODE_TYPE::B : AB_MODE_TYPE::A;
    EngineSetting::SetInt(Global::ENGINE_KEY_AB_MODE, int(drawn));
    EngineSetting::Save();
    LogWarning(">>>>>>[ABMode] : " + std::string(NameOf(drawn)));
  }
  return EngineSetting::GetInt(Global::ENGINE_KEY_AB_MODE) == 1 ? AB_MODE_TYPE::B : AB_MODE_TYPE::A;
}

std::string GetPlatformName() { return "Android_V1.0"; }
std::string UpdataVersionUrl() { return ""; }
std::string RemoteAssetsUrl() { return ""; }
std::string AppContentPath() { return inside::PackageFolder() + "/"; }
std::string StorePath() { return DataFolder().Path() + "/"; }

std::string LocalAssetVersionPath() { return StorePath() + Global::AssetVersionFileName; }
std::string AppAssetVersionPath() { return AppContentPath() + Global::AssetVersionFileName; }
std::string RemoteAssetVersionPath() { return RemoteAssetsUrl() + Global::AssetVersionFileName; }
std::string LocalAssetListPath() { return StorePath() + Global::AssetListFileName; }
std::string AppAssetListPath() { return AppContentPath() + Global::AssetListFileName; }
std::string RemoteAssetListPath() { return RemoteAssetsUrl() + Global::AssetListFileName; }

}  // namespace Env
