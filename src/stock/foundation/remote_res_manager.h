// Downloads files, and caches them in the folder "Cache" of the saved game.
#ifndef STOCK_FOUNDATION_REMOTE_RES_MANAGER_H
#define STOCK_FOUNDATION_REMOTE_RES_MANAGER_H

#include "foundation/res_manager.h"
#include "foundation/singleton.h"

class RemoteResManager : public Singleton<RemoteResManager> {
 public:
  // Loads a packaged image. The callback is called at once, with an empty value if there is no such image.
  static void LoadSprite(const std::string& path, Callback<ResManager::Sprite> callback);
  static void LoadTexture(const std::string& path, Callback<draw::Picture> callback);

  static bool CheckFileExistence(const std::string& filePath);
  // Path in the package, or else in the cache; "" if the name isn't a safe relative path
  static std::string GetBasePath(std::string_view fileName);

  // Downloads url + fileName unless the file exists, and calls back with whether it exists now. An archive "X.ziip" is
  // also unpacked, into the folder "X".
  static void TryToCacheSourceImg(const std::string& url, const std::string& fileName, Callback<bool> callback);
  // Unpacks existing archives that aren't unpacked yet
  static void InternalCheckZip(const std::vector<std::string>& allRes);

 private:
  Sequence CacheSourceRes(std::string address, std::string fileName, Callback<bool> callback);
};

#endif
