// Preferences that are stored per scene, unless isCommonData is true.
#ifndef STOCK_SERVICES_SCENE_PREFERENCES_H
#define STOCK_SERVICES_SCENE_PREFERENCES_H

#include "engine/engine.h"
#include "services/local_preferences.h"

namespace QZVEventSystem::Utils::LocalizationStoredPrefs {

// In the scene "Main" the key "coins" becomes "engine_coins_Main", while common data keeps plain
// "coins". The scene is looked up on each call, so the same key means another value after a change
// of scene.
inline std::string GetCurrenLevelKey(const std::string& key, bool isCommonData) {
  return isCommonData ? key : "engine_" + key + "_" + std::string(Scene().Name());
}

// Calls the overload with two arguments, so this is not recursion. It does not call
// EngineSetting::Save(); SaveAllToDisk() does that.
template <class T> void SaveToCache(const std::string& key, const T& value, bool isCommonData) {
  SaveToCache(GetCurrenLevelKey(key, isCommonData), value);
}
inline void SaveAllToDisk() { EngineSetting::Save(); }

template <class T> void SaveValue(const std::string& key, const T& value, bool isCommonData) {
  Save(GetCurrenLevelKey(key, isCommonData), value);
}
// Another name for SaveValue(), which in turn calls the Save() with two arguments.
template <class T> void Save(const std::string& key, const T& value, bool isCommonData) {
  SaveValue(key, value, isCommonData);
}

// type_identity_t keeps defaultValue out of type deduction. Callers must therefore name T, and a
// literal such as "none" converts to std::string.
template <class T> T GetValue(const std::string& key, const std::type_identity_t<T>& defaultValue, bool isCommonData) {
  return Get<T>(GetCurrenLevelKey(key, isCommonData), defaultValue);
}
// These are function pointers, so isCommonData must be given here as well.
inline constexpr auto GetIntValue = GetValue<int>;
inline constexpr auto GetFloatValue = GetValue<float>;
inline constexpr auto GetStringValue = GetValue<std::string>;
inline constexpr auto GetBooleanValue = GetValue<bool>;

}  // namespace QZVEventSystem::Utils::LocalizationStoredPrefs
#endif
