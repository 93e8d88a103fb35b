// A file of keys and values. Every change is one more entry at its end; when most of them are outdated, a new file
// takes its place. An entry carries a checksum, so damage costs the entry that it hits and nothing else.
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

  explicit Journal(std::string path);  // reads it
  ~Journal();                          // tries once more to write what the file lacks

  bool MayBeWritten() const { return mayBeWritten_; }  // false: it can't be read, so it must stay as it is
  bool HasLosses() const { return hasLosses_; }        // it was damaged when it was read
  void BeginWriting();                                 // until then, changes are in memory only
  bool IsBehind() const;                               // the file lacks changes: the disk is full, or the like

  const Value* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void Delete(std::string_view key);
  void DeleteAll();
  void Save();  // on the disk itself, soon; and what the file lacks is tried again

 private:
  void ReadAll(std::string_view bytes);
  void Append(const std::string& entry);
  void WriteLacking();
  void Renew();
  void WriteNewFile(const std::string& entries);  // in the background

  const std::string path_;
  Values values_;
  bool mayBeWritten_ = true, hasLosses_ = false, isWriting_ = false;
  bool isToldBehind_ = false;

  mutable std::mutex mutex_;  // for what follows
  File file_;
  size_t size_ = 0, sizeWhenNew_ = 0;
  std::string lacking_;     // entries that the file lacks. All of them come before any later one.
  bool needsCopy_ = false;  // there is damage in it, and no copy of that yet
  bool isSaved_ = true;     // all that was written is on the disk itself, or on its way there
  bool isRenewing_ = false, isSaving_ = false;
  std::string sinceRenewing_;  // entries that the new file lacks

  Worker worker_;  // ends before the rest does
};

}  // namespace engine::inside
#endif
