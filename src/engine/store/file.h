// An open file, which the destructor closes.
#ifndef ENGINE_STORE_FILE_H
#define ENGINE_STORE_FILE_H

#include <string>
#include <string_view>
#include <utility>

namespace engine::inside {

class File {
 public:
  static File ToRead(const std::string& path);   // also opens a folder, to Sync the names in it
  static File ToWrite(const std::string& path);  // creates the file, or empties an existing one
  static File ToAppend(const std::string& path);

  File() = default;
  File(File&& other) : file_(std::exchange(other.file_, -1)) {}
  File& operator=(File&& other) {
    std::swap(file_, other.file_);
    return *this;
  }
  ~File();

  explicit operator bool() const { return file_ >= 0; }
  bool Read(std::string& to) const;  // reads the whole file
  bool Write(std::string_view bytes) const;
  bool Append(std::string_view bytes) const;  // appends either all bytes or none
  bool CutTo(size_t size) const;
  bool Sync() const;               // waits until the file's content is on the disk
  bool SyncAll() const;            // waits until all files of the same disk are written to it
  bool IsLockedByAnother() const;  // false: the file is now locked for this process, until it is closed
  File Copy() const;

 private:
  explicit File(int file) : file_(file) {}
  int file_ = -1;
};

}  // namespace engine::inside
#endif
