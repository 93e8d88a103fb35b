// What this installation is: its variant of the game, a test or not, and where its files would lie.
#ifndef DATA_ENV_H
#define DATA_ENV_H

#include <string>

#include "data/common_enum.h"

namespace Env {

AB_MODE_TYPE ABMode();              // drawn at the first start, for good
inline bool ABTestEnabled = false;  // reports tell the variants apart
inline bool TestMode = false;

std::string GetPlatformName();
inline std::string APPDownloadUrl;
std::string UpdataVersionUrl();  // "": this game has no such server
std::string RemoteAssetsUrl();
std::string AppContentPath();  // what came with the game
std::string StorePath();       // what was kept since
std::string LocalAssetVersionPath();
std::string AppAssetVersionPath();
std::string RemoteAssetVersionPath();
std::string LocalAssetListPath();
std::string AppAssetListPath();
std::string RemoteAssetListPath();

}  // namespace Env

#endif
