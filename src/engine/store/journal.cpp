/*
 * Keeps the values in memory and mirrors each change to a file that grows at its end. The
 * constructor replays the file, BeginWriting switches writing on, and from then on changes go to
 * `values_` first and then as entries to Append. When the file is damaged or has grown too far,
 * Renew takes a snapshot, which the worker writes to a second file; it adds the entries that came
 * meanwhile and renames it over the first. `values_` has no lock and belongs to the calling
 * thread, while `mutex_` guards what the worker shares.
 */
#include "engine/store/journal.h"

#include <unistd.h>
#include <zlib.h>

#include <cstdio>
#include <filesystem>

#include "engine/store/binary.h"
#include "engine/store/files.h"
#include "engine/values.h"

namespace engine::inside {

namespace {

constexpr std::uint32_t mark = 0x7E5A11CE;  // begins each entry; after damage, reading continues at the next mark
// The file is replaced once it is larger than twice its original size plus this
constexpr size_t outdatedBytes = 64 * 1024;

const std::string_view markBytes(reinterpret_cast<const char*>(&mark), sizeof mark);
constexpr size_t headSize = 12;

// These numbers are stored in files, so the order must stay. The first three also match the types
// in Journal::Value, whose index is cast to a Kind.
enum class Kind : std::uint8_t { Int, Real, Text, Deleted, AllDeleted };

void Put(std::string& to, auto value) { to.append(reinterpret_cast<const char*>(&value), sizeof value); }

// An entry consists of the mark, the checksum and size of the rest, and the rest: kind, size of the key, key, value.
std::string Entry(Kind kind, std::string_view key, std::string_view value = {}) {
  std::string rest;
  Put(rest, kind);
  Put(rest, std::uint32_t(key.size()));
  rest.append(key).append(value);
  std::string entry;
  Put(entry, mark);
  Put(entry, std::uint32_t(crc32(0, reinterpret_cast<const Bytef*>(rest.data()), rest.size())));
  Put(entry, std::uint32_t(rest.size()));
  return entry + rest;
}

std::string Entry(std::string_view key, const Journal::Value& value) {
  std::string bytes;
  if (auto text = std::get_if<std::string>(&value)) return Entry(Kind::Text, key, *text);
  if (auto whole = std::get_if<int>(&value)) Put(bytes, *whole);
  else Put(bytes, std::get<float>(value));
  return Entry(Kind(value.index()), key, bytes);
}

// The rest of the entry that begins here; empty if there is no complete and undamaged one
std::string_view ReadEntry(std::string_view bytes) {
  BinaryReader in(bytes);
  if (in.Read<std::uint32_t>() != mark) return {};
  auto sum = in.Read<std::uint32_t>(), size = in.Read<std::uint32_t>();
  std::string_view rest = in.ReadBytes(size);
  // The rest of a real entry has at least five bytes, for the kind and the size of the key, so an
  // empty result can stand for failure.
  return crc32(0, reinterpret_cast<const Bytef*>(rest.data()), rest.size()) == sum ? rest : std::string_view();
}

// Whether these bytes are only the beginning of an entry: the game was killed, or the disk was full
bool IsUnfinished(std::string_view bytes) {
  // Skips the mark and the checksum, eight bytes, to get to the size.
  const std::string_view sizeAndRest = bytes.substr(std::min(bytes.size(), headSize - sizeof(std::uint32_t)));
  BinaryReader in(sizeAndRest);
  const size_t size = in.Read<std::uint32_t>();
  const bool isCutOff = !in.IsRight() || size > in.Left();
  // A damaged size can also claim more bytes than are left. A later mark shows that more entries
  // follow, so that case counts as damage and not as an unfinished end. The substr lets a tail of
  // one to three bytes match the beginning of the mark.
  return isCutOff && markBytes.starts_with(bytes.substr(0, markBytes.size())) && bytes.find(markBytes, 1) == bytes.npos;
}

void Apply(std::string_view entry, Journal::Values& to) {
  BinaryReader in(entry);
  auto kind = Kind(in.Read<std::uint8_t>());
  std::string key(in.ReadBytes(in.Read<std::uint32_t>()));
  switch (kind) {
    case Kind::Int: to[key] = in.Read<int>(); break;
    case Kind::Real: to[key] = in.Read<float>(); break;
    case Kind::Text: to[key] = std::string(in.ReadBytes(in.Left())); break;
    case Kind::Deleted: to.erase(key); break;
    case Kind::AllDeleted: to.clear(); break;
  }
}

// Writes all values twice, so that damage at one place of a new file loses nothing.
std::string Entries(const Journal::Values& values) {
  std::string entries;
  for (const auto& [key, value] : values) entries += Entry(key, value);
  return entries + entries;
}

}  // namespace

Journal::Journal(std::string path) : path_(std::move(path)) {
  const Folder folder(std::filesystem::path(path_).parent_path());
  const std::string name = std::filesystem::path(path_).filename();
  // A missing file is a normal start without values. Only one that exists but can't be read
  // forbids writing.
  if (!folder.Exists(name)) return;
  std::optional<std::string> bytes = folder.Read(name);
  mayBeWritten_ = bytes.has_value();
  if (bytes) ReadAll(*bytes);
  else LogError("Can't read " + path_ + ". It is left unchanged, and nothing will be saved");
}

Journal::~Journal() { Save(); }

void Journal::ReadAll(std::string_view bytes) {
  std::string_view left = bytes;
  while (!left.empty() && !IsUnfinished(left)) {
    std::string_view entry = ReadEntry(left);
    size_t size = entry.empty() ? left.find(markBytes, 1) : headSize + entry.size();
    if (entry.empty()) wasDamaged_ = true;
    else Apply(entry, values_);
    // Without a later mark, `size` is npos, and everything left is dropped as damaged.
    left.remove_prefix(std::min(size, left.size()));
  }
  // Leaves out an unfinished tail: with 100 bytes and a tail of 20, this is 80, where BeginWriting
  // cuts the file.
  size_ = bytes.size() - left.size();
  sizeWhenNew_ = Entries(values_).size();
}

// Call this only if MayBeWritten returns true. After a failed read, `size_` is 0, and CutTo would
// empty the file.
void Journal::BeginWriting() {
  isWriting_ = true;
  MakeFolderOf(path_);
  file_ = File::ToAppend(path_);
  file_.CutTo(size_);  // removes an unfinished last entry
  if (!wasDamaged_) return;
  LogWarning(path_ + " is damaged: the rest is saved to a new file, which then replaces it");
  needsCopy_ = true;
  Renew();
}

bool Journal::HasUnsavedChanges() const {
  std::lock_guard lock(mutex_);
  return !lacking_.empty();
}

const Journal::Value* Journal::Find(std::string_view key) const {
  auto found = values_.find(key);
  return found == values_.end() ? nullptr : &found->second;
}

void Journal::Set(std::string_view key, Value value) {
  const Value* before = Find(key);
  // Values of different types are never equal, so a change from the int 1 to the float 1 is
  // written.
  if (before && *before == value) return;
  std::string entry = Entry(key, value);
  values_.insert_or_assign(std::string(key), std::move(value));
  Append(entry);
}

void Journal::Delete(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  Append(Entry(Kind::Deleted, key));
}

void Journal::DeleteAll() {
  values_.clear();
  Append(Entry(Kind::AllDeleted, ""));
}

void Journal::Append(const std::string& entry) {
  if (!isWriting_) return;
  std::unique_lock lock(mutex_);
  lacking_ += entry;
  WriteLacking();
  // Needed even if the old file took the entry, because the snapshot for the new file was made
  // before it.
  if (isRenewing_) sinceRenewing_ += entry;
  // Example: if the new file had 10,000 bytes, it is renewed above 2 * 10,000 + 65,536 = 85,536.
  // `needsCopy_` stays set after a failed attempt, so the next change tries again.
  const bool isBehind = !lacking_.empty(), isOutdated = needsCopy_ || size_ > 2 * sizeWhenNew_ + outdatedBytes;
  lock.unlock();
  // Logs when writing begins to fail, not again for each further change.
  if (!std::exchange(isToldBehind_, isBehind) && isBehind)
    LogError("Can't write " + path_ + ": nothing is saved for now");
  // Renew locks the mutex itself, so it must come after the unlock.
  if (isOutdated) Renew();
}

// Call this with `mutex_` held. File::Append takes all bytes or none, so a failed text can be
// tried again in full without doubling entries.
void Journal::WriteLacking() {
  if (lacking_.empty()) return;
  if (!file_) {
    MakeFolderOf(path_);
    file_ = File::ToAppend(path_);
  }
  if (!file_ || !file_.Append(lacking_)) return;
  size_ += lacking_.size();
  lacking_.clear();
  isSaved_ = false;
}

void Journal::Renew() {
  {
    std::lock_guard lock(mutex_);
    if (isRenewing_) return;
    isRenewing_ = true;
    sinceRenewing_.clear();
  }
  // The snapshot is made here and not in the task, because the worker must not touch `values_`.
  worker_.Do([this, entries = Entries(values_)] { WriteNewFile(entries); });
}

void Journal::WriteNewFile(const std::string& entries) {
  const std::filesystem::path path = path_, newPath = path_ + ".new";
  File file = File::ToWrite(newPath);
  bool isWritten = file && file.Write(entries) && file.Sync();
  // If the copy fails, the damaged file isn't replaced.
  if (isWritten && needsCopy_) isWritten = Folder(path.parent_path()).CopyAside(path.filename().string());

  // Held until the files are exchanged, so that no entry can go to the old file after
  // `sinceRenewing_` is written.
  std::unique_lock lock(mutex_);
  isWritten = isWritten && file.Write(sinceRenewing_) && rename(newPath.c_str(), path.c_str()) == 0;
  isRenewing_ = false;
  if (!isWritten) {
    unlink(newPath.c_str());
    return WriteLacking();  // tries the old file again, as deleting the new one has freed space
  }
  // The snapshot is synced, but the entries added after it are not and still need a Save.
  isSaved_ &= sinceRenewing_.empty();
  file_ = std::move(file);
  size_ = sizeWhenNew_ = entries.size() + sinceRenewing_.size();
  // Each lacking entry is already covered by the snapshot or by `sinceRenewing_`.
  lacking_.clear();
  needsCopy_ = false;
  lock.unlock();
  SyncFolderOf(path_);
}

void Journal::Save() {
  std::lock_guard lock(mutex_);
  WriteLacking();
  if (isSaved_ || std::exchange(isSaving_, true)) return;
  worker_.Do([this] {
    std::unique_lock lock(mutex_);
    isSaving_ = false;
    // Set before the sync, so that a change written meanwhile can reset it and the next Save
    // starts another task.
    isSaved_ = true;
    File file = file_.Copy();  // a copy, because the main thread may use `file_` meanwhile
    lock.unlock();
    file.Sync();
    SyncFolderOf(path_);
  });
}

}  // namespace engine::inside
