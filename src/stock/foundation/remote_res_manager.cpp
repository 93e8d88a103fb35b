#include "stock/foundation/remote_res_manager.h"

#include <filesystem>

#include "engine/assets/package.h"
#include "engine/store/file.h"
#include "engine/store/web.h"
#include "stock/foundation/archive.h"
#include "stock/foundation/resource_cipher.h"

namespace {

Folder Cache() { return Folder(DataFolder().Path() + "/Cache"); }

bool IsArchive(std::string_view name) { return name.ends_with(Util::keyZiip); }
std::string FolderOf(const std::string& archive) { return archive.substr(0, archive.rfind(Util::keyZiip)); }

// The archive itself is written last, as its existence marks the download as complete.
bool Unpack(const std::string& enciphered, const std::string& archive, const std::string& keptAs) {
  auto bytes = Util::DecryptString(enciphered);
  if (!bytes) LogError("Can't decrypt " + archive);
  return bytes && Unzip(*bytes, Cache(), FolderOf(archive)) && Cache().Write(keptAs, *bytes);
}

}  // namespace

void RemoteResManager::LoadSprite(const std::string& path, Callback<ResManager::Sprite> callback) {
  callback(ResManager::Load<ResManager::Sprite>(path));
}
void RemoteResManager::LoadTexture(const std::string& path, Callback<draw::Picture> callback) {
  callback(ResManager::Load<draw::Picture>(path));
}

bool RemoteResManager::CheckFileExistence(const std::string& filePath) {
  std::error_code error;
  return std::filesystem::is_regular_file(filePath, error);
}

std::string RemoteResManager::GetBasePath(std::string_view fileName) {
  std::string packed = Folder(inside::PackageFolder()).PathOf(fileName);
  return packed.empty() || CheckFileExistence(packed) ? packed : Cache().PathOf(fileName);
}

void RemoteResManager::TryToCacheSourceImg(const std::string& url, const std::string& fileName,
                                           Callback<bool> callback) {
  std::string path = GetBasePath(fileName);
  if (path.empty()) return callback(false);
  if (CheckFileExistence(path)) {
    Log("has res " + fileName + " in local");
    return callback(true);
  }
  Log("not res " + fileName + " in local, downloading in " + url + fileName);
  Run(Instance()->CacheSourceRes(url + fileName, fileName, callback));
}

Sequence RemoteResManager::CacheSourceRes(std::string address, std::string fileName, Callback<bool> callback) {
  WebReply reply = co_await AskWeb(this, {.url = address, .mostBytes = 64 << 20});
  if (!reply.error.empty()) {
    LogError("download " + fileName + " failed from " + address + " with error " + reply.error);
    co_return callback(false);
  }
  Log("download " + fileName + " success from " + address);
  callback(IsArchive(fileName) ? Unpack(reply.body, fileName, fileName) : Cache().Write(fileName, reply.body));
}

void RemoteResManager::InternalCheckZip(const std::vector<std::string>& allRes) {
  for (const std::string& archive : allRes) {
    std::string path = GetBasePath(archive), bytes;
    if (!IsArchive(archive) || !CheckFileExistence(path) || Cache().Exists(FolderOf(archive))) continue;
    Log("解压zip包 (unpacking)");
    if (inside::File::ToRead(path).Read(bytes)) Unpack(bytes, archive, FolderOf(archive) + Util::keyZip);
  }
}
