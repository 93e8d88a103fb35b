// Files of the player: saved data, pictures, downloads.
#ifndef ENGINE_STORE_FILES_H
#define ENGINE_STORE_FILES_H

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// File names are relative to the folder: "Pet/UserPetInfo.json". As they may come from a server, only letters, digits,
// "_", "-", "." and "/" are allowed. Other names, and names that lead out of the folder, are refused with an error.
class Folder {
 public:
  explicit Folder(std::string path) : path_(std::move(path)) {}
  const std::string& Path() const { return path_; }
  std::string PathOf(std::string_view name) const;  // for code that opens the file itself; "" if the name is refused

  bool Exists(std::string_view name) const;  // false only if there certainly is no such file
  // Empty if there is no such file, or if it can't be read now
  std::optional<std::string> Read(std::string_view name) const;
  // Sorted names of the files and folders in a subfolder; "" is the folder itself
  std::vector<std::string> List(std::string_view name) const;

  // Replaces the whole file or, if anything goes wrong, leaves the old one. Creates missing folders. Works on any
  // thread.
  bool Write(std::string_view name, std::string_view bytes) const;
  void Remove(std::string_view name) const;  // removes a file, or a folder with everything in it

  // For a file X that the game can't use any more, but that the player may miss: SetAside renames it to "X.broken" or,
  // if that exists, "X.broken2"; CopyAside copies it to such a name.
  bool SetAside(std::string_view name) const;
  bool CopyAside(std::string_view name) const;

 private:
  std::string path_;
};

// The folder for the player's data. By default it is "calmo" in the system's folder for such data; call UseDataFolder
// before anything else to choose another one.
const Folder& DataFolder();
void UseDataFolder(std::string path);

// Locks the data folder, because two running games would overwrite each other's files. False: another process has
// locked it. The lock ends with the process, even after a crash.
bool LockDataFolder();

namespace inside {
bool IsPlainPath(std::string_view path);
void MakeFolderOf(const std::string& path);
void SyncFolderOf(const std::string& path);  // makes sure that the name of a new file is on the disk, too
}  // namespace inside

}  // namespace engine
#endif
