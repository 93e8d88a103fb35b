// Typed preferences, stored with the saved game:
//   LocalizationHelper::Save("launches", std::int64_t(3));
//   LocalizationHelper::Get<std::int64_t>("launches", 0);
// Supported types are bool, int, float, double, std::int64_t, strings, and optionals of these. Other types aren't
// stored. Saving an empty optional keeps the earlier value.
#ifndef SERVICES_LOCAL_PREFERENCES_H
#define SERVICES_LOCAL_PREFERENCES_H

#include "data/engine_setting.h"
#include "engine/store/formats.h"
#include "engine/store/record.h"

namespace QZVEventSystem::Utils {

namespace LocalizationStoredPrefs {

// Picks the setter at compile time from T, so a value has to be read back with the type it was
// saved with. It doesn't call EngineSetting::Save; Save below does that after the value is set.
template <class T> void SaveToCache(const std::string& key, const T& value) {
  if constexpr (inside::Optional<T>) {
    // Recurses with the contained type, so an optional int is stored just like an int.
    if (value) SaveToCache(key, *value);
  } else if constexpr (std::same_as<T, int> || std::same_as<T, bool>) {
    // A bool is stored as 0 or 1, and Get compares the number with 1.
    EngineSetting::SetInt(key, value);
  } else if constexpr (std::same_as<T, float>) {
    EngineSetting::SetFloat(key, value);
  } else if constexpr (std::same_as<T, double> || std::same_as<T, std::int64_t>) {
    // Stored as text, which Get parses again. A std::int64_t such as 3000000000 would not fit into
    // a 32-bit int.
    EngineSetting::SetString(key, Json(value).ToText());
  } else if constexpr (std::convertible_to<T, std::string_view>) {
    EngineSetting::SetString(key, value);
  }
}

// Sets the value, then saves the settings at once, so each call costs one EngineSetting::Save.
template <class T> void Save(const std::string& key, const T& value) {
  SaveToCache(key, value);
  EngineSetting::Save();
}

// std::type_identity_t keeps the default out of type deduction. Callers must therefore name T, and
// a plain 0 is accepted as the default of a std::int64_t.
template <class T> T Get(const std::string& key, const std::type_identity_t<T>& defaultValue) {
  // Without a stored value the default is returned unchanged, so an optional can come back empty
  // only from here.
  if (!EngineSetting::Has(key)) return defaultValue;
  // The key exists, so the result holds a value. If a stored double can't be parsed and the
  // default is empty, the result is 0.0, not an empty optional.
  if constexpr (inside::Optional<T>)
    return Get<typename T::value_type>(key, defaultValue.value_or(typename T::value_type()));
  else if constexpr (std::same_as<T, int>) return EngineSetting::GetInt(key, defaultValue);
  else if constexpr (std::same_as<T, bool>) return EngineSetting::GetInt(key, defaultValue) == 1;
  else if constexpr (std::same_as<T, float>) return EngineSetting::GetFloat(key, defaultValue);
  else if constexpr (std::same_as<T, std::string>) return EngineSetting::GetString(key, defaultValue);
  else if constexpr (std::same_as<T, double>) return ParseNumber(EngineSetting::GetString(key)).value_or(defaultValue);
  else if constexpr (std::same_as<T, std::int64_t>)
    return ParseWhole(EngineSetting::GetString(key)).value_or(defaultValue);
  else return defaultValue;
}

}  // namespace LocalizationStoredPrefs

namespace LocalizationHelper {
using LocalizationStoredPrefs::Get, LocalizationStoredPrefs::Save;
}  // namespace LocalizationHelper

}  // namespace QZVEventSystem::Utils
#endif
