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

// Each change is written to the file before the function returns, which takes some microseconds. So nothing is lost if
// the game crashes.
class Preferences {
 public:
  explicit Preferences(const std::string& path);
  ~Preferences();

  // False: the file exists but can't be read. It is never overwritten, and changes are lost when the game ends.
  bool CanSave() const;
  bool HasUnsavedChanges() const;  // the file lacks the latest changes, for example because the disk is full
  bool WasDamaged() const;         // the file was damaged, so it may have lost keys

  // The last value, or `otherwise` if there is none or if it has another type.
  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetReal(std::string_view key, float otherwise = 0) const;
  std::string GetText(std::string_view key, std::string_view otherwise = "") const;
  bool Has(std::string_view key) const;

  void SetInt(std::string_view key, int value);
  void SetReal(std::string_view key, float value);
  void SetText(std::string_view key, std::string_view value);
  void Delete(std::string_view key);
  void DeleteAll();
  // In the background, makes sure that the changes survive a power failure, too. Also tries again to write what the
  // file lacks.
  void Save();

 private:
  inside::Journal& JournalOf(std::string_view key, size_t size = 0) const;
  template <class T> const T* Find(std::string_view key) const;

  std::unique_ptr<inside::Journal> values_, longTexts_;
};

}  // namespace engine
#endif
