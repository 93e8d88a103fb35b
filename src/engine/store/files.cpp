#include "engine/store/files.h"

#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <set>

#include "engine/run/posted.h"
#include "engine/store/file.h"
#include "engine/store/worker.h"
#include "engine/values.h"

namespace engine {

namespace {

namespace fs = std::filesystem;
using inside::File;
constexpr char unfinished[] = ".new";
bool WriteFile(const std::string& path, std::string_view bytes);

// What is still to be written. It is already the truth for everybody who reads.
class Waiting {
 public:
  void Write(const std::string& path, std::string bytes) {
    std::lock_guard lock(mutex_);
    bool isNew = files_.insert_or_assign(path, std::make_shared<const std::string>(std::move(bytes))).second;
    if (isNew) worker_.Do([this, path] { Flush(path); });
  }

  std::shared_ptr<const std::string> Find(const std::string& path) {
    std::lock_guard lock(mutex_);
    auto found = files_.find(path);
    return found == files_.end() ? nullptr : found->second;
  }

  // The names of files and folders in one of them
  std::set<std::string> NamesIn(const std::string& folder) {
    std::lock_guard lock(mutex_);
    std::set<std::string> names;
    for (const auto& [path, bytes] : files_) {
      if (!path.starts_with(folder + "/")) continue;
      std::string name = path.substr(folder.size() + 1);
      names.insert(name.substr(0, name.find('/')));
    }
    return names;
  }

  // For those who change files at once: none that waits comes after them.
  std::unique_lock<std::mutex> GoFirst(const std::string& path) {
    std::unique_lock disk(disk_);
    std::lock_guard lock(mutex_);
    auto isWithin = [&](const auto& file) { return file.first == path || file.first.starts_with(path + "/"); };
    std::erase_if(files_, isWithin);
    return disk;
  }

 private:
  void Flush(const std::string& path) {
    std::lock_guard disk(disk_);
    while (auto bytes = Find(path)) {
      if (!WriteFile(path, *bytes)) Post([path] { LogError("This can't be written: " + path); });
      std::lock_guard lock(mutex_);
      if (files_[path] == bytes) files_.erase(path);
    }
  }

  std::mutex disk_, mutex_;
  std::map<std::string, std::shared_ptr<const std::string>> files_;
  inside::Worker worker_;
};

Waiting& WaitingFiles() {
  static Waiting waiting;
  return waiting;
}

std::unique_ptr<Folder> dataFolder;

std::string DefaultDataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  if (data && *data == '/') return std::string(data) + "/calmo";
  return (home ? std::string(home) : "") + "/.local/share/calmo";
}

bool WriteFile(const std::string& path, std::string_view bytes) {
  inside::MakeFolderOf(path);
  std::string newPath = path + unfinished;
  File file = File::ToWrite(newPath);
  if (!file || !file.Write(bytes) || !file.Sync() || rename(newPath.c_str(), path.c_str()) != 0) return false;
  inside::SyncFolderOf(path);
  return true;
}

}  // namespace

bool inside::IsPlainPath(std::string_view path) {
  constexpr char plain[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-./";
  for (size_t start = 0; start <= path.size();) {
    std::string_view part = path.substr(start, path.find('/', start) - start);
    if (part.empty() || part == "." || part.find("..") != part.npos) return false;
    start += part.size() + 1;
  }
  return path.find_first_not_of(plain) == path.npos;
}

void inside::MakeFolderOf(const std::string& path) {
  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);
}

void inside::SyncFolderOf(const std::string& path) { File::ToRead(fs::path(path).parent_path()).Sync(); }

std::string Folder::PathOf(std::string_view name) const {
  if (inside::IsPlainPath(name)) return path_ + "/" + std::string(name);
  LogError("This is no name for a file: " + std::string(name));
  return "";
}

bool Folder::Exists(std::string_view name) const {
  std::string path = PathOf(name);
  return !path.empty() && (WaitingFiles().Find(path) || access(path.c_str(), F_OK) == 0);
}

std::optional<std::string> Folder::Read(std::string_view name) const {
  std::string path = PathOf(name), bytes;
  if (path.empty()) return std::nullopt;
  if (auto waiting = WaitingFiles().Find(path)) return *waiting;
  File file = File::ToRead(path);
  return file && file.Read(bytes) ? std::optional(std::move(bytes)) : std::nullopt;
}

std::vector<std::string> Folder::List(std::string_view name) const {
  std::string path = name.empty() ? path_ : PathOf(name);
  std::set<std::string> names = WaitingFiles().NamesIn(path);
  std::error_code error;
  for (fs::directory_iterator at(path, error), end; !error && at != end; at.increment(error)) {
    std::string found = at->path().filename();
    if (!found.ends_with(unfinished)) names.insert(found);
  }
  return {names.begin(), names.end()};
}

bool Folder::Write(std::string_view name, std::string_view bytes) const {
  std::string path = PathOf(name);
  if (path.empty()) return false;
  auto first = WaitingFiles().GoFirst(path);
  return WriteFile(path, bytes);
}

void Folder::WriteLater(std::string_view name, std::string bytes) const {
  std::string path = PathOf(name);
  if (!path.empty()) WaitingFiles().Write(path, std::move(bytes));
}

bool Folder::Create(std::string_view name) const {
  std::string path = PathOf(name);
  std::error_code error;
  return !path.empty() && (fs::create_directories(path, error) || fs::is_directory(path, error));
}

void Folder::Remove(std::string_view name) const {
  std::string path = PathOf(name);
  if (path.empty()) return;
  auto first = WaitingFiles().GoFirst(path);
  std::error_code error;
  fs::remove_all(path, error);
}

void Folder::SetAside(std::string_view name) const {
  std::string path = PathOf(name);
  if (path.empty()) return;
  auto first = WaitingFiles().GoFirst(path);
  rename(path.c_str(), (path + ".broken").c_str());
}

const Folder& DataFolder() {
  if (!dataFolder) UseDataFolder(DefaultDataFolder());
  return *dataFolder;
}

void UseDataFolder(std::string path) { dataFolder = std::make_unique<Folder>(std::move(path)); }

}  // namespace engine
