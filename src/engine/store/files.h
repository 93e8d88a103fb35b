// Files of the player: saved data, pictures, downloads.
#ifndef ENGINE_STORE_FILES_H
#define ENGINE_STORE_FILES_H

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// All names are seen from the folder: "Pet/UserPetInfo.json". As they may come from ids or from the net, they are made
// of letters, digits, "_", "-" and "." only. Any other, and one that leaves the folder, is refused with an error.
class Folder {
 public:
  explicit Folder(std::string path) : path_(std::move(path)) {}
  const std::string& Path() const { return path_; }
  std::string PathOf(std::string_view name) const;  // for those who open files themselves; "": refused

  bool Exists(std::string_view name) const;                      // false only if there is surely none
  std::optional<std::string> Read(std::string_view name) const;  // nothing: there is none, or it can't be read now
  std::vector<std::string> List(std::string_view name) const;    // what a folder holds, by name; "" is this one

  // Whatever happens, the file is the old one or the new one. Missing folders are made. Any thread may write.
  bool Write(std::string_view name, std::string_view bytes) const;
  void Remove(std::string_view name) const;  // a file, or a folder with all that is in it

  // What the game has no more use for, but a player may miss: it is kept as "X.broken", the next one as "X.broken2".
  bool SetAside(std::string_view name) const;
  bool CopyAside(std::string_view name) const;

 private:
  std::string path_;
};

// Where the player's things are kept: "calmo" in the system's folder for such data, unless another is named first.
const Folder& DataFolder();
void UseDataFolder(std::string path);

// Two games in one folder would write over each other. False: another has it. It is free again however the game ends.
bool LockDataFolder();

namespace inside {
bool IsPlainPath(std::string_view path);
void MakeFolderOf(const std::string& path);
void SyncFolderOf(const std::string& path);  // a new name is safe, too
}  // namespace inside

}  // namespace engine
#endif
