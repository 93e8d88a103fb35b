// The player's saved data, as keys and values. Each change is in the file when the setter returns.
#ifndef DATA_ENGINE_SETTING_H
#define DATA_ENGINE_SETTING_H

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/engine.h"

namespace EngineSetting {

bool Has(std::string_view key);
int GetInt(std::string_view key, int otherwise = 0);
bool GetBool(std::string_view key, bool otherwise = false);  // any number except 0 is true
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetString(std::string_view key, std::string_view otherwise = "");

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string_view value);
void Remove(std::string_view key);
void RemoveAll();

bool CanSave();            // false: the saved game can't be read; it isn't overwritten, and changes aren't saved
bool HasUnsavedChanges();  // the last changes can't be written at present, for example because the disk is full
bool WasDamaged();         // the file was damaged when it was read, so missing keys may have existed
void Save();               // also protects against a power failure; returns without waiting for the disk
void Reopen();             // reads the file again, like a restart

}  // namespace EngineSetting

// A saved value that is used like a variable. Each assignment saves it:
//   int coins = UserData::Money;
//   UserData::Money = coins + 5;
template <class T> class Saved {
 public:
  constexpr explicit Saved(const char* key, T otherwise = {}) : key_(key), otherwise_(otherwise) {}
  Saved(const Saved&) = delete;

  operator T() const {
    if constexpr (std::same_as<T, bool>) return EngineSetting::GetInt(key_, otherwise_) == 1;
    else if constexpr (std::same_as<T, int>) return EngineSetting::GetInt(key_, otherwise_);
    else return EngineSetting::GetFloat(key_, otherwise_);
  }
  Saved& operator=(T value) {
    if constexpr (std::same_as<T, float>) EngineSetting::SetFloat(key_, value);
    else EngineSetting::SetInt(key_, value);
    EngineSetting::Save();
    return *this;
  }

 private:
  const char* key_;
  T otherwise_;
};

// Limits a number so that two of them can be added or subtracted without overflow, even if the saved file is damaged.
constexpr int ClampCount(std::int64_t number) {
  constexpr std::int64_t most = 1'000'000'000;
  return int(std::clamp(number, -most, most));
}

// A saved integer for calculations, limited by ClampCount.
class SavedCount : public Saved<int> {
 public:
  using Saved::Saved, Saved::operator=;
  operator int() const { return ClampCount(Saved::operator int()); }
};

template <> class Saved<std::string> {
 public:
  constexpr explicit Saved(const char* key) : key_(key) {}
  Saved(const Saved&) = delete;

  operator std::string() const { return EngineSetting::GetString(key_); }
  Saved& operator=(std::string_view value) {
    EngineSetting::SetString(key_, value);
    EngineSetting::Save();
    return *this;
  }
  bool operator==(std::string_view text) const { return EngineSetting::GetString(key_) == text; }

 private:
  const char* key_;
};

// A saved flag for one-time events. Any assignment sets it to true, even `= false`; it can't be reset.
class SavedFlag {
 public:
  constexpr explicit SavedFlag(const char* key) : key_(key) {}
  SavedFlag(const SavedFlag&) = delete;

  operator bool() const { return EngineSetting::GetBool(key_); }
  SavedFlag& operator=(bool) {
    EngineSetting::SetInt(key_, 1);
    EngineSetting::Save();
    return *this;
  }

 private:
  const char* key_;
};

#endif
