#include "stock/foundation/resource_cipher.h"

#include <filesystem>

#include "engine/assets/package.h"
#include "engine/store/cipher.h"
#include "engine/store/file.h"
#include "engine/store/files.h"
#include "engine/values.h"
#include "foundation/str.h"

namespace Util {

std::string Key = RESOURCE_KEY;

std::optional<std::string> Encrypt(std::string_view bytes) { return engine::Encrypt(bytes, Key); }
std::optional<std::string> DecryptString(std::string_view bytes) { return engine::Decrypt(bytes, Key); }

namespace {

namespace fs = std::filesystem;
using namespace engine;

std::string Cache(const char* folder) { return DataFolder().Path() + "/Cache/" + folder; }

template <class F> std::vector<std::string> FindAll(const std::string& path, F isWanted) {
  std::vector<std::string> found;
  std::error_code error;
  for (fs::recursive_directory_iterator at(path, error), end; !error && at != end; at.increment(error))
    if (isWanted(*at) && !at->path().string().ends_with(".meta")) found.push_back(at->path());
  return found;
}

bool IsReadableMakeUp(const std::string& name) {
  if (name.find(keyZip) != name.npos) return false;
  for (const char* part : {"Makeups/eyes", "Makeups/cheeks", "Makeups/lips"})
    if (name.find(part) != name.npos) return true;
  return false;
}

bool IsEnciphered(const std::string& name) {
  return !IsReadableMakeUp(name) &&
         (name.find(keyPng) != name.npos || name.find(keyJpg) != name.npos || name.find(keyZip) != name.npos);
}

std::string NameWhenEnciphered(std::string name) {
  for (auto [plain, enciphered] : {std::pair(keyPng, keyPnng), {keyJpg, keyJppg}, {keyZip, keyZiip}})
    name = Str::Replace({plain}, enciphered, name);
  return name;
}

bool EncipherFile(const fs::path& from, const fs::path& to) {
  inside::File source = inside::File::ToRead(from);
  std::string bytes;
  auto enciphered = source && source.Read(bytes) ? Encrypt(bytes) : std::nullopt;
  inside::File target = enciphered ? inside::File::ToWrite(to) : inside::File();
  return target && target.Write(*enciphered);
}

}  // namespace

std::vector<std::string> GetAllFilesAndDirectory(const std::string& path) {
  return FindAll(path, [](const fs::directory_entry& entry) { return entry.is_directory(); });
}
std::vector<std::string> GetAllFiles(const std::string& path) {
  return FindAll(path, [](const fs::directory_entry& entry) { return entry.is_regular_file(); });
}

// Replaces "Res" by "Res1" in the names of the folder and its contents, but not in the path of its parent folder.
bool StartEncryptWithPath(const std::string& path) {
  if (!fs::exists(path)) return false;
  const fs::path parent = fs::path(path).parent_path();
  auto nameOf = [&](const fs::path& file) { return file.lexically_relative(parent).string(); };
  auto mirror = [&](const fs::path& file) { return Str::Replace({"Res"}, "Res1", nameOf(file)); };
  if (mirror(path) == nameOf(path)) return LogError("The folder must be named Res: " + path), false;

  fs::create_directories(parent / mirror(path));
  for (const std::string& folder : GetAllFilesAndDirectory(path)) fs::create_directories(parent / mirror(folder));
  for (const std::string& file : GetAllFiles(path)) {
    if (!IsEnciphered(nameOf(file))) {
      fs::copy_file(file, parent / mirror(file), fs::copy_options::skip_existing);
    } else if (!EncipherFile(file, parent / NameWhenEnciphered(mirror(file)))) {
      return LogError("Can't encrypt " + file), false;
    }
  }
  return true;
}

void TransformDictionResToRes1() {
  if (fs::exists(Cache("Res")) && StartEncryptWithPath(Cache("Res"))) fs::remove_all(Cache("Res"));
}

void TransformStreamingAssetsRes1ToCache() {
  if (!fs::exists(Cache("Res1"))) CopyFileAndDir(inside::PackageFolder() + "/Res1", Cache("Res1"));
}

void CopyFileAndDir(const std::string& dir, const std::string& desDir) {
  if (!fs::exists(dir)) return;
  auto copy = [&](const fs::path& of) { return fs::path(desDir) / of.lexically_relative(dir); };
  fs::create_directories(desDir);
  for (const std::string& folder : GetAllFilesAndDirectory(dir)) fs::create_directories(copy(folder));
  for (const std::string& file : GetAllFiles(dir)) {
    Log(file);
    fs::copy_file(file, copy(file), fs::copy_options::overwrite_existing);
  }
  Log("复制完成 (all is copied)");
}

}  // namespace Util
