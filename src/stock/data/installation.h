// Where the files of this installation would lie.
#ifndef STOCK_DATA_INSTALLATION_H
#define STOCK_DATA_INSTALLATION_H

#include "data/env.h"

namespace Env {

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
