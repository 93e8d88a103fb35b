// The player's settings and progress, by key.
#ifndef ENGINE_STORE_PREFS_H
#define ENGINE_STORE_PREFS_H

#include <memory>
#include <string>
#include <string_view>

namespace engine {

namespace inside {
class Journal;
}

// What is set is in the file before the call returns, and costs some microseconds. If the game dies at any moment,
// nothing is lost.
class Preferences {
 public:
  explicit Preferences(const std::string& path);
  ~Preferences();

  // False: there is a file that can't be read. It is never written over, and what is set lasts until the game ends.
  bool IsKept() const;
  bool IsBehind() const;   // what was set last isn't in the file yet: the disk is full, or the like
  bool HasLosses() const;  // the file was damaged, so a key that is missing may have been there

  // What was set last, or `otherwise` if nothing was, or something of another kind.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetReal(std::string_view key, float otherwise = 0) const;
  std::string GetText(std::string_view key, std::string_view otherwise = "") const;
  bool Has(std::string_view key) const;

  void SetInt(std::string_view key, int value);
  void SetReal(std::string_view key, float value);
  void SetText(std::string_view key, std::string_view value);
  void Delete(std::string_view key);
  void DeleteAll();
  void Save();  // safe from an empty battery, too: soon, and without waiting for it. What isn't written is tried again.

 private:
  inside::Journal& JournalOf(std::string_view key, size_t size = 0) const;
  template <class T> const T* Find(std::string_view key) const;

  std::unique_ptr<inside::Journal> values_, longTexts_;
};

}  // namespace engine
#endif
