// A file of keys and values. Each change appends an entry; when most entries are outdated, a new file replaces the old
// one. Each entry has a checksum, so damage to the file only costs the entries that it hits.
#ifndef ENGINE_STORE_JOURNAL_H
#define ENGINE_STORE_JOURNAL_H

#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/store/file.h"
#include "engine/store/worker.h"

namespace engine::inside {

class Journal {
 public:
  using Value = std::variant<int, float, std::string>;
  using Values = std::map<std::string, Value, std::less<>>;

  explicit Journal(std::string path);  // reads the file
  ~Journal();                          // tries once more to write the changes that the file lacks

  // False: the file exists but can't be read, so it is left unchanged
  bool MayBeWritten() const { return mayBeWritten_; }
  bool WasDamaged() const { return wasDamaged_; }  // the file was damaged when it was read
  void BeginWriting();             // from now on, changes are written to the file; before, they are only kept in memory
  bool HasUnsavedChanges() const;  // the file lacks changes, for example because the disk is full

  const Value* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Delete(std::string_view key);
  void DeleteAll();
  // In the background, makes sure that all changes are on the disk itself. Also tries again to write what the file
  // lacks.
  void Save();

 private:
  void ReadAll(std::string_view bytes);
  void Append(const std::string& entry);
  void WriteLacking();
  void Renew();
  void WriteNewFile(const std::string& entries);  // runs in the background

  const std::string path_;
  Values values_;
  bool mayBeWritten_ = true, wasDamaged_ = false, isWriting_ = false;
  bool isToldBehind_ = false;

  mutable std::mutex mutex_;  // protects all members below
  File file_;
  size_t size_ = 0, sizeWhenNew_ = 0;
  std::string lacking_;     // Entries that couldn't be written yet. Later entries are added to them, to keep the order.
  bool needsCopy_ = false;  // the file is damaged, and must be copied before it is replaced
  bool isSaved_ = true;     // all written changes are on the disk itself, or a waiting task will put them there
  bool isRenewing_ = false, isSaving_ = false;
  std::string sinceRenewing_;  // entries that were added while the new file is being written

  Worker worker_;  // the last member, so its thread ends before the other members are destroyed
};

}  // namespace engine::inside
#endif
