// An open file. It closes itself.
#ifndef ENGINE_STORE_FILE_H
#define ENGINE_STORE_FILE_H

#include <string>
#include <string_view>
#include <utility>

namespace engine::inside {

class File {
 public:
  static File ToRead(const std::string& path);   // also a folder, to Sync its names
  static File ToWrite(const std::string& path);  // an empty one
  static File ToAppend(const std::string& path);

  File() = default;
  File(File&& other) : file_(std::exchange(other.file_, -1)) {}
  File& operator=(File&& other) {
    std::swap(file_, other.file_);
    return *this;
  }
  ~File();

  explicit operator bool() const { return file_ >= 0; }
  bool Read(std::string& to) const;  // all of it
  bool Write(std::string_view bytes) const;
  bool Append(std::string_view bytes) const;  // all of them, or none
  bool CutTo(size_t size) const;
  bool Sync() const;               // waits until it's on the disk
  bool SyncAll() const;            // and all else on that disk
  bool IsLockedByAnother() const;  // if not, it is ours until it is closed
  File Copy() const;

 private:
  explicit File(int file) : file_(file) {}
  int file_ = -1;
};

}  // namespace engine::inside
#endif
