/*
 * Unpacks a zip archive from memory into a folder with the suffix ".new", and renames it to its
 * final name once every entry is written. UnpackAll and UnpackFile draw on one shared allowance of
 * bytes, `room`. The first failure ends the work, and Unzip then deletes the unfinished folder,
 * leaving an existing folder untouched unless the failure comes in the final swap.
 */
#include "stock/foundation/archive.h"

#include <zip.h>

#include <filesystem>
#include <memory>

#include "engine/store/file.h"
#include "engine/values.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

constexpr size_t roomOfName = 4096;  // extra bytes that each entry adds to the counted size, even an empty file

// Subtracts only what fits, since the unsigned room would otherwise wrap round to a huge number.
bool Take(size_t& room, size_t size) {
  const bool fits = size <= room;
  if (fits) room -= size;
  return fits;
}

bool UnpackFile(zip_t* archive, zip_uint64_t index, const fs::path& path, size_t& room) {
  std::unique_ptr<zip_file_t, decltype(&zip_fclose)> from(zip_fopen_index(archive, index, 0), zip_fclose);
  inside::File to = inside::File::ToWrite(path);
  if (!from || !to) return false;
  char bytes[65536];
  zip_int64_t size = 0;
  // Counts the bytes actually unpacked, not the size the archive states, so an entry that expands
  // too far stops midway.
  while ((size = zip_fread(from.get(), bytes, sizeof bytes)) > 0)
    if (!Take(room, size_t(size)) || !to.Write({bytes, size_t(size)})) return false;
  // zip_fread returns 0 at the end of the entry and a negative number on an error.
  return size == 0;
}

bool UnpackAll(zip_t* archive, const fs::path& folder, size_t room) {
  std::error_code error;
  fs::create_directories(folder, error);
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); i++) {
    std::string_view name = zip_get_name(archive, i, 0);
    bool isFolder = name.ends_with('/');
    if (isFolder) name.remove_suffix(1);
    // The name must pass the check before it is joined to the folder. With the default limit of
    // 256 MiB, the charge of 4096 bytes allows at most 65536 entries.
    if (!inside::IsPlainPath(name) || !Take(room, roomOfName)) return false;
    fs::path path = folder / name;
    // An archive may list a file without listing its folder first, so the parent is created here.
    fs::create_directories(isFolder ? path : path.parent_path(), error);
    if (error || (!isFolder && !UnpackFile(archive, i, path, room))) return false;
  }
  return true;
}

}  // namespace

bool Unzip(std::string_view archive, const Folder& into, std::string_view name, size_t mostBytes) {
  fs::path path = into.PathOf(name), unfinished = path.string() + ".new";
  if (path.empty()) return false;
  std::error_code error;
  // Remains of an interrupted run would otherwise mix with the new files.
  fs::remove_all(unfinished, error);

  zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
  std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open_from_source(source, ZIP_RDONLY, nullptr), zip_discard);
  // The archive owns the source only if opening succeeded; otherwise it must be freed here.
  if (!zip) zip_source_free(source);
  bool isUnpacked = !archive.empty() && zip && UnpackAll(zip.get(), unfinished, mostBytes);
  if (isUnpacked) {
    inside::File::ToRead(unfinished).SyncAll();  // Synced before the rename: an existing folder is taken as complete.
    // The old folder has to go first, because a rename can't replace a folder that still has
    // contents.
    fs::remove_all(path, error);
    fs::rename(unfinished, path, error);
    isUnpacked = !error;
  }
  if (!isUnpacked) {
    fs::remove_all(unfinished, error);
    LogError("Can't unpack the archive " + std::string(name));
  }
  return isUnpacked;
}

}  // namespace engine
