// Files from the net, each fetched once and kept in the player's folder "Cache".
#ifndef STOCK_FOUNDATION_REMOTE_RES_MANAGER_H
#define STOCK_FOUNDATION_REMOTE_RES_MANAGER_H

#include "foundation/res_manager.h"
#include "foundation/singleton.h"

class RemoteResManager : public Singleton<RemoteResManager> {
 public:
  // From the package. The callback is called at once; with nothing if there is no such picture.
  static void LoadSprite(const std::string& path, Callback<ResManager::Sprite> callback);
  static void LoadTexture(const std::string& path, Callback<draw::Picture> callback);

  static bool CheckFileExistence(const std::string& filePath);
  static std::string GetBasePath(std::string_view fileName);  // in the package, else in the cache; "": no proper name

  // True: the file is there, now or once it was fetched from url + fileName. An archive, "X.ziip", is unpacked as "X".
  static void TryToCacheSourceImg(const std::string& url, const std::string& fileName, Callback<bool> callback);
  static void InternalCheckZip(const std::vector<std::string>& allRes);  // unpacks those that are there but aren't yet

 private:
  Sequence CacheSourceRes(std::string address, std::string fileName, Callback<bool> callback);
};

#endif
