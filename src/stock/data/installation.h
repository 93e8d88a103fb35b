// Paths and URLs of the installed files.
#ifndef STOCK_DATA_INSTALLATION_H
#define STOCK_DATA_INSTALLATION_H

#include "data/env.h"

namespace Env {

std::string GetPlatformName();
inline std::string APPDownloadUrl;
std::string UpdataVersionUrl();  // "": this game has no such server
std::string RemoteAssetsUrl();
std::string AppContentPath();  // the installed package
std::string StorePath();       // the saved game's folder
std::string LocalAssetVersionPath();
std::string AppAssetVersionPath();
std::string RemoteAssetVersionPath();
std::string LocalAssetListPath();
std::string AppAssetListPath();
std::string RemoteAssetListPath();

}  // namespace Env

#endif
