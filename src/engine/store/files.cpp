/*
 * Turns names into paths below one folder and reads, lists, replaces or removes what is there.
 * Names pass through PathOf, and one that it refuses yields an empty path, on which the methods
 * give up. Write fills an unfinished file beside the target, syncs it and renames it over the
 * target, so a reader sees either the old content or the new. One mutex covers these writes in all
 * folders, and the data folder and its lock are shared by the whole process.
 */
#include "engine/store/files.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <mutex>
#include <set>

#include "engine/store/file.h"
#include "engine/values.h"

namespace engine {

namespace {

namespace fs = std::filesystem;
using inside::File;
constexpr char unfinished[] = ".new";

std::mutex writing;  // two threads must not write to the same unfinished file
std::unique_ptr<Folder> dataFolder;
File lockedFolder;

std::string DefaultDataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  if (data && *data == '/') return std::string(data) + "/calmo";
  return (home ? std::string(home) : "") + "/.local/share/calmo";
}

// Needs a name that PathOf accepts. As it asks for the status of a link itself, a link whose
// target is gone also counts as taken.
std::string NameAside(const Folder& folder, std::string_view name) {
  std::string first = std::string(name) + ".broken", aside = first;
  std::error_code error;
  for (int i = 2; fs::exists(fs::symlink_status(folder.PathOf(aside), error)); i++) aside = first + std::to_string(i);
  return aside;
}

}  // namespace

// Checks each part between slashes. The loop also runs when `start` equals the size, so "a/" has a
// second, empty part and is refused, like "/a" and "a//b". Two dots in a row are refused anywhere,
// even in "a..b".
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
  LogError("Invalid file name: " + std::string(name));
  return "";
}

bool Folder::Exists(std::string_view name) const {
  std::string path = PathOf(name);
  struct stat found;
  // Errors other than a missing file or folder, such as a lack of permission, count as existing,
  // so that a caller doesn't take an unreadable file for a new one.
  return !path.empty() && (lstat(path.c_str(), &found) == 0 || (errno != ENOENT && errno != ENOTDIR));
}

std::optional<std::string> Folder::Read(std::string_view name) const {
  std::string path = PathOf(name), bytes;
  if (path.empty()) return std::nullopt;
  File file = File::ToRead(path);
  return file && file.Read(bytes) ? std::optional(std::move(bytes)) : std::nullopt;
}

std::vector<std::string> Folder::List(std::string_view name) const {
  std::string path = name.empty() ? path_ : PathOf(name);
  std::set<std::string> names;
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
  std::lock_guard lock(writing);
  inside::MakeFolderOf(path);
  std::string newPath = path + unfinished;
  File file = File::ToWrite(newPath);
  // The order matters: without the sync before the rename, a power cut could leave the final name
  // with incomplete content.
  if (!file || !file.Write(bytes) || !file.Sync() || rename(newPath.c_str(), path.c_str()) != 0) {
    unlink(newPath.c_str());  // frees its space, which is needed if the disk is full
    return false;
  }
  inside::SyncFolderOf(path);
  return true;
}

void Folder::Remove(std::string_view name) const {
  std::string path = PathOf(name);
  if (path.empty()) return;
  std::error_code error;
  fs::remove_all(path, error);
}

bool Folder::SetAside(std::string_view name) const {
  std::string path = PathOf(name);
  return !path.empty() && rename(path.c_str(), PathOf(NameAside(*this, name)).c_str()) == 0;
}

bool Folder::CopyAside(std::string_view name) const {
  auto bytes = Read(name);
  return bytes && Write(NameAside(*this, name), *bytes);
}

const Folder& DataFolder() {
  if (!dataFolder) UseDataFolder(DefaultDataFolder());
  return *dataFolder;
}

// Destroys the previous Folder, so references from DataFolder must not be kept across this call.
void UseDataFolder(std::string path) { dataFolder = std::make_unique<Folder>(std::move(path)); }

bool LockDataFolder() {
  std::error_code error;
  fs::create_directories(DataFolder().Path(), error);
  // The folder stays open in `lockedFolder`, because closing it would end the lock.
  lockedFolder = File::ToRead(DataFolder().Path());
  return !lockedFolder.IsLockedByAnother();
}

}  // namespace engine
