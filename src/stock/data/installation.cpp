/*
 * Builds the locations of the asset version file and the asset list file in three places: the
 * installed package, the data folder and a remote address. Each location is a prefix joined
 * directly to a file name from Global, with no separator added in between. The two folder prefixes
 * therefore have to end in a slash.
 */
#include "stock/data/installation.h"

#include "engine/assets/package.h"
#include "engine/store/files.h"
#include "stock/data/values_as_text.h"

namespace Env {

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
