#include "stock/foundation/texture_loader.h"

#include "engine/draw/sprite.h"
#include "engine/run/posted.h"
#include "engine/store/file.h"
#include "stock/foundation/remote_res_manager.h"
#include "stock/foundation/resource_cipher.h"

namespace TextureLoader {

namespace {

std::string PathOf(const std::string& fileName) {
  return fileName.starts_with('/') ? fileName : RemoteResManager::GetBasePath(fileName);
}

bool IsEnciphered(const std::string& path) {
  return path.find(Util::keyPnng) != path.npos || path.find(Util::keyJppg) != path.npos;
}

draw::Picture Read(const std::string& path, std::string& problem) {
  std::string bytes;
  inside::File file = inside::File::ToRead(path);
  if (!file || !file.Read(bytes)) return problem = "File does not exist: " + path, draw::Picture();
  if (IsEnciphered(path)) bytes = Util::DecryptString(bytes).value_or("");
  std::span data(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size());
  draw::Picture picture = draw::FromPng(data);
  if (!picture) picture = draw::FromJpg(data);
  if (!picture) problem = "This is no picture: " + path;
  return picture;
}

}  // namespace

draw::Picture LoadTexture(const std::string& fileName) {
  std::string path = PathOf(fileName), problem;
  draw::Picture picture = path.empty() ? draw::Picture() : Read(path, problem);
  if (!problem.empty()) Log(problem);
  return picture;
}

void LoadSprite(const std::string& fileName, Callback<ResManager::Sprite> callback) {
  draw::Picture picture = LoadTexture(fileName);
  callback(picture ? inside::MakeSprite(picture) : nullptr);
}

void LoadTextureAsync(const std::string& fileName, Callback<draw::Picture> callback) {
  struct Loaded {
    draw::Picture picture;
    std::string problem;
  };
  auto loaded = std::make_shared<Loaded>();
  InBackground([=, path = PathOf(fileName)] { loaded->picture = Read(path, loaded->problem); },
               [=] {
                 if (!loaded->problem.empty()) Log(loaded->problem);
                 callback(loaded->picture ? loaded->picture : draw::Picture(2, 2));
               });
}

}  // namespace TextureLoader
