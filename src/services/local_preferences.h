// Values of a few kinds, kept with the saved game and read back as the kind that is asked for:
//   LocalizationHelper::Save("launches", std::int64_t(3));
//   LocalizationHelper::Get<std::int64_t>("launches", 0);
// Flags, int, float, double, std::int64_t and texts are kept, also optional ones; other kinds never are.
#ifndef SERVICES_LOCAL_PREFERENCES_H
#define SERVICES_LOCAL_PREFERENCES_H

#include "data/engine_setting.h"
#include "engine/store/formats.h"

namespace QZVEventSystem::Utils {

// What is not common data belongs to the scene that is open.
namespace LocalizationStoredPrefs {

inline std::string GetCurrenLevelKey(const std::string& key, bool isCommonData) {
  return isCommonData ? key : "engine_" + key + "_" + std::string(Scene().Name());
}

template <class T> void SaveToCache(const std::string& key, const T& value, bool isCommonData) {
  const std::string place = GetCurrenLevelKey(key, isCommonData);
  if constexpr (inside::Optional<T>) {
    if (value) SaveToCache(key, *value, isCommonData);
  } else if constexpr (std::same_as<T, int> || std::same_as<T, bool>) {
    EngineSetting::SetInt(place, value);
  } else if constexpr (std::same_as<T, float>) {
    EngineSetting::SetFloat(place, value);
  } else if constexpr (std::same_as<T, double> || std::same_as<T, std::int64_t>) {
    EngineSetting::SetString(place, Json(value).ToText());
  } else if constexpr (std::convertible_to<T, std::string_view>) {
    EngineSetting::SetString(place, value);
  }
}

inline void SaveAllToDisk() { EngineSetting::Save(); }

template <class T> void SaveValue(const std::string& key, const T& value, bool isCommonData) {
  SaveToCache(key, value, isCommonData);
  SaveAllToDisk();
}

template <class T> T GetValue(const std::string& key, const std::type_identity_t<T>& defaultValue, bool isCommonData) {
  const std::string place = GetCurrenLevelKey(key, isCommonData);
  if (!EngineSetting::Has(place)) return defaultValue;
  if constexpr (inside::Optional<T>)
    return GetValue<typename T::value_type>(key, defaultValue.value_or(typename T::value_type()), isCommonData);
  else if constexpr (std::same_as<T, int>) return EngineSetting::GetInt(place, defaultValue);
  else if constexpr (std::same_as<T, bool>) return EngineSetting::GetInt(place, defaultValue) == 1;
  else if constexpr (std::same_as<T, float>) return EngineSetting::GetFloat(place, defaultValue);
  else if constexpr (std::same_as<T, std::string>) return EngineSetting::GetString(place, defaultValue);
  else if constexpr (std::same_as<T, double>)
    return ParseNumber(EngineSetting::GetString(place)).value_or(defaultValue);
  else if constexpr (std::same_as<T, std::int64_t>)
    return ParseWhole(EngineSetting::GetString(place)).value_or(defaultValue);
  else return defaultValue;
}

// Common data
template <class T> T Get(const std::string& key, const std::type_identity_t<T>& defaultValue) {
  return GetValue<T>(key, defaultValue, true);
}
template <class T> void Save(const std::string& key, const T& value, bool isCommonData = true) {
  SaveValue(key, value, isCommonData);
}

inline constexpr auto GetIntValue = GetValue<int>;
inline constexpr auto GetFloatValue = GetValue<float>;
inline constexpr auto GetStringValue = GetValue<std::string>;
inline constexpr auto GetBooleanValue = GetValue<bool>;

}  // namespace LocalizationStoredPrefs

namespace LocalizationHelper {
using LocalizationStoredPrefs::Get, LocalizationStoredPrefs::Save;
}  // namespace LocalizationHelper

}  // namespace QZVEventSystem::Utils
#endif
