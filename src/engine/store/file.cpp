/*
 * Wraps POSIX file descriptors so that each has one owner, which closes it. Files opened for
 * writing share one set of flags and permissions; O_APPEND among them sends each write to the
 * current end, also after CutTo has shortened the file. Failures show only in return values, and a
 * File that couldn't be opened holds -1.
 */
#include "engine/store/file.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

namespace engine::inside {

namespace {

// Only the player's own account may read these files, as some contain login data.
int OpenForPlayer(const std::string& path, int flags) {
  const int file = open(path.c_str(), flags | O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  if (file >= 0) fchmod(file, 0600);  // an older version may have created it with other permissions
  return file;
}

}  // namespace

File File::ToRead(const std::string& path) { return File(open(path.c_str(), O_RDONLY | O_CLOEXEC)); }

File File::ToWrite(const std::string& path) { return File(OpenForPlayer(path, O_TRUNC)); }

File File::ToAppend(const std::string& path) { return File(OpenForPlayer(path, 0)); }

File::~File() {
  if (file_ >= 0) close(file_);
}

bool File::Read(std::string& to) const {
  char bytes[65536];
  ssize_t size = 0;
  to.clear();
  while ((size = read(file_, bytes, sizeof bytes)) > 0) to.append(bytes, size);
  return size == 0;
}

// The system may take only part of the bytes, so the loop goes on with the rest. An interrupted
// call is repeated.
bool File::Write(std::string_view bytes) const {
  while (!bytes.empty()) {
    ssize_t size = write(file_, bytes.data(), bytes.size());
    if (size < 0 && errno != EINTR) return false;
    if (size > 0) bytes.remove_prefix(size);
  }
  return true;
}

// Example: the file has 100 bytes, and the disk is full after 10 of 30 new ones. Write fails, and
// the file is cut back to 100.
bool File::Append(std::string_view bytes) const {
  struct stat before;
  if (fstat(file_, &before) != 0) return false;
  const bool isWhole = Write(bytes);
  if (!isWhole) CutTo(size_t(before.st_size));
  return isWhole;
}

bool File::CutTo(size_t size) const { return ftruncate(file_, off_t(size)) == 0; }

bool File::Sync() const { return fsync(file_) == 0; }
bool File::SyncAll() const { return syncfs(file_) == 0; }
bool File::IsLockedByAnother() const { return flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; }
File File::Copy() const { return File(fcntl(file_, F_DUPFD_CLOEXEC, 0)); }

}  // namespace engine::inside
